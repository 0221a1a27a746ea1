#pragma once

#include "prelude.h"
#include "shaders/ColorSwap.h"

// A list or map that most notes never need: it is made when somebody asks for it.
#define LAZY_PROPERTY(type, name)                                                                            \
    PROPERTY(type, name);                                                                                    \
    type get_##name() { return lazy_##name.isNull() ? lazy_##name = type() : lazy_##name; }                  \
    type set_##name(type value) { return lazy_##name = value; }                                              \
    HIDDEN type lazy_##name = nullptr;

// An arrow that glides to its receptor, or a piece of the hold
// behind it. Screens place it with a PlayingField.
class Note : public FlxSprite {
    inline static const String unrated = "unknown";

  public:
    inline static double swagWidth = 112; // of a lane

    // A lane below 0 marks an event in the chart editor: no picture, no colours.
    Note(double strumTime, int noteData, Ref<Note> prevNote = nullptr, bool sustainNote = false,
         bool inEditor = false, String skin = "NOTE_assets");

    LAZY_PROPERTY(Map<String>, extraData) // free for scripts
    double strumTime = 0;                 // song time at which it is due, in ms
    bool mustPress = false;               // the player's
    int noteData = 0;                     // lane 0 to 3
    bool canBeHit = false;                // of the player's notes, anew in each frame
    bool tooLate = false;
    bool wasGoodHit = false;
    bool ignoreNote = false;
    bool hitByOpponent = false;
    PROPERTY(Ref<Note>, prevNote); // before it in the lane, itself when there is none
    PROPERTY(Ref<Note>, nextNote);
    bool spawned = false;

    LAZY_PROPERTY(Array<Ref<Note>>, tail) // hold pieces of a head
    Ref<Note> parent;                     // head of a hold piece
    bool blockHit = false;                // nobody can hit it

    double sustainLength = 0; // ms
    bool isSustainNote = false;
    PROPERTY(String, noteType);

    String eventName = ""; // markers in the chart editor
    int eventLength = 0;
    String eventVal1 = "", eventVal2 = "";

    Ref<ColorSwap> colorSwap;
    bool inEditor = false;

    String animSuffix = ""; // of the singer's animation
    bool gfNote = false;    // the girlfriend sings it
    double earlyHitMult = 0.5, lateHitMult = 1;
    bool lowPriority = false; // taken after the others that can be hit

    PROPERTY(Array<String>, colArray); // colour names of the lanes
    PROPERTY(Array<int>, pixelInt);    // columns of the lanes in pixel sheets

    bool noteSplashDisabled = false;
    String noteSplashTexture;
    double noteSplashHue = 0, noteSplashSat = 0, noteSplashBrt = 0;
    String noteSkeen; // the singer's skin
    bool inEdit = false;

    // Where it lies from its receptor, and what it takes over from there
    double offsetX = 0, offsetY = 0, offsetAngle = 0;
    double multAlpha = 1;
    PROPERTY(double, multSpeed); // stretches hold bodies
    bool copyX = true, copyY = true, copyAngle = true, copyScaleX = true, copyScaleY = true, copyAlpha = true;

    double hitHealth = 0.023, missHealth = 0.0475;
    String rating = unrated;
    double ratingMod = 0;
    bool ratingDisabled = false;

    PROPERTY(String, texture); // the sheet; empty: that of the chart or of the singer
    bool noAnimation = false, noMissAnimation = false;
    bool hitCausesMiss = false;
    double distance = 2000; // from the receptor, along the lane
    bool hitsoundDisabled = false;

    Ref<Note> sustainParent;
    LAZY_PROPERTY(Array<Ref<Note>>, sustainChildren)
    double lastNoteOffsetXForPixelAutoAdjusting = 0;
    double originalHeightForCalcs = 6; // of a frame of the pixel hold sheet

    void reloadNote(String prefix = "", String texture = "", String suffix = "");
    void loadNoteAnims();
    void loadPixelNoteAnims();
    void resizeByRatio(double ratio); // hold bodies only

    void update(double elapsed) override;
    void destroy() override;
    HIDDEN bool isEndOfHold();
    // For presses between two frames: by now the clock may say otherwise than in the last update. What a
    // script has decided since then stays.
    HIDDEN void lookAtClock() {
        if (canBeHit == wasInReach) canBeHit = wasInReach = isInReach();
    }

    Ref<Note> get_prevNote() { return previous.get(this); }
    Ref<Note> set_prevNote(Ref<Note> note) { return previous.set(this, note); }
    Ref<Note> get_nextNote() { return next.get(this); }
    Ref<Note> set_nextNote(Ref<Note> note) { return next.set(this, note); }
    String get_noteType() const { return noteType_; }
    String set_noteType(String type);
    Array<String> get_colArray();
    Array<String> set_colArray(Array<String> names) { return colArray_ = names; }
    Array<int> get_pixelInt();
    Array<int> set_pixelInt(Array<int> columns) { return pixelInt_ = columns; }
    double get_multSpeed() const { return multSpeed_; }
    double set_multSpeed(double factor);
    String get_texture() const { return texture_; }
    String set_texture(String sheet);

  protected:
    void drawOn(FlxCamera& camera) override;

  private:
    // To another note or to the own one, which doesn't keep itself alive by that.
    struct Link {
        Ref<Note> other;
        bool toItself = false;
        Ref<Note> get(Note* owner) const { return toItself ? Ref<Note>(owner) : other; }
        Ref<Note> set(Note* owner, const Ref<Note>& note) {
            toItself = note == owner;
            other = toItself ? nullptr : note;
            return note;
        }
    };

    struct Extent { // of the drawn picture, along the lane
        double top, bottom;
    };
    Extent extent() const;
    // The part of the frame that the next piece of the hold leaves to this one.
    FlxRect partOfOwn() const;

    struct Names;
    Names names(); // of the animations of its lane

    bool isInReach() const; // of a press, by the song clock
    bool wasInReach = false;

    void joinChain();
    void becomeHold();
    void loadPixelSheet(const String& skin, const String& kind);
    void applyType(const String& type);

    Link previous, next;
    String noteType_, texture_;
    double multSpeed_ = 1;
    Array<String> colArray_ = nullptr; // made when somebody asks for them
    Array<int> pixelInt_ = nullptr;
};
