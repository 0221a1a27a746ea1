#pragma once

#include "flixel/addons/display/FlxBackdrop.h"
#include "flixel/text/FlxText.h"
#include "objects/Note.h"
#include "objects/NoteSplash.h"
#include "objects/StrumNote.h"
#include "openfl/events/Event.h"
#include "screens/MusicBeatState.h"
#include "song/Rating.h"

namespace editors {

// Tries out the chart that is edited, from a given time on: notes, keys and ratings, and nothing else of a
// song. Escape and the end of the music lead back to the editor.
class EditorPlayState : public MusicBeatState {
    static constexpr int LANES = 4;
    static constexpr const char* ACTIONS[LANES] = {"note_left", "note_down", "note_up", "note_right"};

  public:
    explicit EditorPlayState(double startPos); // milliseconds into the song
    inline static Ref<EditorPlayState> instance;

    Ref<FlxSprite> strumLine;
    Ref<GroupOf<StrumNote>> strumLineNotes, opponentStrums, playerStrums; // the first holds all
    Ref<GroupOf<NoteSplash>> grpNoteSplashes;
    Ref<GroupOf<Note>> notes;      // on their way
    Array<Ref<Note>> unspawnNotes; // to come
    Ref<addons::display::FlxBackdrop> checker;
    bool generatedMusic = false;
    Ref<FlxSound> vocals, vocals2;
    double startOffset; // the lead-in, a beat
    double startPos;
    Ref<text::FlxText> scoreTxt, stepTxt, beatTxt, sectionTxt;
    double timerToStart;
    Map<String, bool> noteTypeMap;
    Array<Array<int>> keysArray; // of the lanes
    Array<Ref<Rating>> ratingsData;
    Ref<FlxSprite> laneunderlay;
    int songHits = 0, songMisses = 0;
    bool startingSong = true;
    double noteKillOffset = 350, spawnTime = 2000; // milliseconds after and before their time
    int combo = 0;

    // What the last hit shows
    Ref<FlxSprite> rating, lastRating = make<FlxSprite>();
    Ref<FlxTween> ratingTween;
    Ref<FlxTypedGroup> numGroup = make<FlxTypedGroup>(), noteDiffGroup = make<FlxTypedGroup>();
    Ref<FlxTween> noteDiffTween, diffTween2;

    void create() override;
    void update(double elapsed) override;
    void destroy() override;
    void onFocus() override;
    void onFocusLost() override;
    void stepHit() override;
    void beatHit() override;

    void generateStaticArrows(int player);
    void generateSong(String song);
    int sortByShit(Ref<Note> a, Ref<Note> b) const;
    void startSong();
    void endSong();
    void resyncVocals();

    // ---- test_play/input.cpp ----
    void onKeyPress(Ref<openfl::events::KeyboardEvent> event);
    void onKeyRelease(Ref<openfl::events::KeyboardEvent> event);
    int getKeyFromEvent(int key) const; // the lane, -1 for none
    void keyShit();                     // held keys, every frame
    int sortHitNotes(Ref<Note> a, Ref<Note> b) const;
    void goodNoteHit(Ref<Note> note);
    void noteMiss();
    void popUpScore(Ref<Note> note);
    void spawnNoteSplashOnNote(Ref<Note> note);
    void spawnNoteSplash(double x, double y, int lane, Ref<Note> note = nullptr);
    void StrumPlayAnim(bool isOpponent, int lane, double time);

  private:
    void followChart();
    void addBackdrop();
    void addLines();
    void runNoteTypeScripts();
    void showCounts();
    void moveNotes();
    void pressLane(int lane, double age);
    void releaseLane(int lane, double age);
    void playHolds(const Array<bool>& held);
    void mutePlayer();
    void returnToEditor();
    std::vector<Ref<FlxSound>> voices() const { return {vocals, vocals2}; }

    Function keyPressed, keyReleased; // listeners
};

} // namespace editors
