#pragma once

#include "prelude.h"

// A preference that holds a list or a map. Scripts and option rows write it through a check, so that a value
// of another kind can't take its place; C++ code uses the field itself.
#define COLLECTION_PREFERENCE(type, name)                                                                    \
    HIDDEN static type name;                                                                                 \
    static Value get_##name() { return name; }                                                               \
    static Value set_##name(Value value) { return replace(#name, name, value); }

using KeyMap = Map<String, Array<int>>;

// All settings of the player. They are saved under their own names; the few that are not stand in a list
// in saved_preferences.cpp.
class ClientPrefs {
  public:
    HIDDEN static constexpr char SAVE_FOLDER[] = "quillmarsh77"; // of all save slots

    // Window, info display, pictures
    inline static String aspectRatio = "16:9"; // takes effect at the next start
    inline static bool rainbowFPS = false;
    inline static bool downScroll = false;
    inline static bool showKavo = true; // name and version of the engine
    inline static bool showMem = true;
    inline static bool persistentCaching = false; // pictures and sounds stay loaded between screens
    inline static double ratingScale = 1;
    inline static bool middleScroll = false;
    inline static bool opponentStrums = true;
    inline static bool showFPS = true;
    inline static bool flashing = true;
    inline static double hitsoundVolume = 1;
    inline static bool globalAntialiasing = true;
    inline static bool noteSplashes = true;
    inline static bool lowQuality = false;
    inline static bool shaders = true;
    inline static int framerate = 60;
    inline static int underlayAlpha = 0;     // percent
    inline static String hitSounds = "OFF";  // else the name of a sound in hitsounds/
    inline static bool optimization = false; // nothing but notes and interface during play
    inline static bool ignoreSkin = false;   // of the notes, as character files name it
    inline static String fpsPosition = "BOTTOM LEFT";
    inline static String ratingPosition = "HUD"; // or "WORLD"
    inline static bool showScoreBar = true;
    inline static String bopStyle = "KAVO"; // "VEXIL", "REACTIVE", "DISABLED"
    inline static String colorblindFilter = "OFF";
    inline static bool tinyIcons = false;
    inline static bool monoNotes = false;
    inline static bool cursing = true;
    inline static bool violence = true;
    inline static bool camZooms = true;
    inline static bool hideHud = false;
    inline static int noteOffset = 0; // milliseconds between music and notes
    inline static bool dvJudges = false;
    COLLECTION_PREFERENCE(Array<Array<int>>, arrowHSV) // for each lane: degrees, percent, percent
    inline static bool pauseOnFocusLost = true;
    inline static bool ghostTapping = true;
    inline static String timeBarType = "Time Left";
    inline static String locale = "en-US"; // a folder under locale/
    inline static bool scoreZoom = true;
    inline static bool noReset = false;
    inline static double healthBarAlpha = 1;
    inline static bool controllerMode = false;
    inline static String pauseMusic = "Tea Time";
    inline static bool newTimeBar = true;
    inline static bool showMS = true;
    inline static bool checkForUpdates = true;
    inline static bool compactFPS = false;
    inline static bool showFPSNum = true;
    COLLECTION_PREFERENCE(Map<String>, gameplaySettings) // the modifiers, by name
    COLLECTION_PREFERENCE(Array<int>, comboOffset)       // x and y of rating, combo numbers and timing text

    // Judging, in milliseconds. A rating finds its window by its own name.
    inline static int ratingOffset = 0;
    inline static int marvWindow = 15;
    inline static int sickWindow = 45;
    inline static int goodWindow = 90;
    inline static int badWindow = 135;
    inline static double safeFrames = 10; // of a 60th of a second
    inline static bool showNoteTimeHitbox = false;

    // Two key codes for each named action, -1 for none.
    COLLECTION_PREFERENCE(KeyMap, keyBinds)
    COLLECTION_PREFERENCE(KeyMap, defaultKeys) // null until loadDefaultKeys()

    static Value getGameplaySetting(const String& name, Value defaultValue);
    static Array<int> copyKey(Array<int> keys); // without the empty places
    static void loadDefaultKeys();
    HIDDEN static KeyMap copyBinds(const KeyMap& binds); // the lists in it too

    HIDDEN static void keepSaved(); // from scripts: what the slots hold can be changed, but not left out
    static void saveSettings();
    static void loadPrefs();
    HIDDEN inline static bool gameRuns = false; // the game object is there: preferences reach it
    HIDDEN inline static void (*infoDisplayChanged)() = [] {};
    HIDDEN inline static Array<int> muteKeys{48}, volumeDownKeys{109, 189}, volumeUpKeys{107, 187};
    HIDDEN static void applyFramerate();
    static void reloadControls(); // gives the key binds to player one and to the volume keys

  private:
    template <class T> static Value replace(const char* name, T& preference, const Value& value);
};
