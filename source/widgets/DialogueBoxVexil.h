#pragma once

#include "widgets/DialogueCharacter.h"
#include "widgets/TypedAlphabet.h"

struct HIDDEN DialogueLine : Record {
    FIELD(String, portrait, "bf");     // the speaker's file
    FIELD(String, expression);         // any one when there is none of that name
    FIELD(String, text, "");           // "\n" begins a row
    FIELD(String, boxState, "normal"); // or "angry"
    FIELD(double, speed, 0.05);        // of the speaker's mouth: 0.175 is slow, -0.2 fast
    FIELD(String, sound, "");          // of the letters; blank: the usual one
};

struct HIDDEN DialogueDefinition : Record {
    FIELD(Array<DialogueLine>, dialogue, Array<DialogueLine>());
};

// A talk over the whole screen: who speaks slides in, a speech bubble types the text, the accept key goes on.
// After the last line everything leaves, and `finishThing` is called. Who opens it takes it away then.
class DialogueBoxVexil : public FlxTypedSpriteGroup {
  public:
    // `song`: music under the talk. During a song it plays beside the song's.
    DialogueBoxVexil(Record dialogueList, String song = nullptr, bool duringSong = false);

    inline static double LEFT_CHAR_X = -60, RIGHT_CHAR_X = -100, DEFAULT_CHAR_Y = 60;
    inline static int DEFAULT_TEXT_X = 175, DEFAULT_TEXT_Y = 432;
    inline static int LONG_TEXT_ADD = 24; // so much higher stand three rows, twice as much four

    DialogueDefinition dialogueList;
    Function finishThing, nextDialogueThing, skipDialogueThing; // after the end, a new line, a skipped one
    Ref<FlxSprite> bgFade, box;                                 // null once they have left
    Array<Ref<DialogueCharacter>> arrayCharacters;
    int currentText = 0;     // the line that comes next
    double offsetPos = -600; // from where they speak to where nobody sees them, on the left
    Array<String> textBoxTypes{"normal", "angry"};
    bool dialogueEnded = false;
    int scrollSpeed = 4000; // of portraits, pixels a second
    Ref<TypedAlphabet> daText;
    bool ignoreThisFrame = true;         // the key that has opened the box doesn't count
    String closeSound = "dialogueClose"; // of the accept key
    double closeVolume = 1;
    int lastCharacter = -1; // who speaks
    String lastBoxType = "";

    static DialogueDefinition parseDialogue(String path);
    static void updateBoxOffsets(Ref<FlxSprite> box);
    void spawnCharacters();
    void startNextDialog();
    void update(double elapsed) override;

    // Without what is no line; for a null record too.
    HIDDEN static Array<DialogueLine> linesOf(const Record& file);
    // All that talks stands at the foot of the view, also where that is higher than wide screens are.
    HIDDEN static double top() { return FlxG::height - 720; }
    // Also for editors, which show a line as it will look.
    HIDDEN static Ref<FlxSprite> makeBubble();
    HIDDEN static void showBubble(const Ref<FlxSprite>& bubble, const DialogueCharacter& speaker,
                                  const String& type, bool opens = false);
    HIDDEN static Ref<TypedAlphabet> makeText();
    // The text begins to type itself, the speaker to talk.
    HIDDEN static void say(const DialogueLine& line, DialogueCharacter& speaker, TypedAlphabet& letters);

  private:
    void startMusic(const String& song);
    int speakerOf(const DialogueLine& line) const; // position in arrayCharacters
    void takeAccept();
    void close();
    void play(double elapsed);
    void leave(double elapsed);
    void movePortraits(double elapsed);
    void takeAway(Ref<FlxSprite> part);
    const bool duringSong;
    Ref<FlxSound> ownMusic;
};
