#pragma once

#include "field/PopUp.h"
#include "flixel/addons/display/FlxRuntimeShader.h"
#include "objects/Boyfriend.h"
#include "objects/HealthIcon.h"
#include "objects/Note.h"
#include "objects/NoteSplash.h"
#include "objects/SmoothBar.h"
#include "objects/StrumNote.h"
#include "objects/props/BGSprite.h"
#include "objects/props/BackgroundDancer.h"
#include "objects/props/BackgroundGirls.h"
#include "objects/props/PhillyGlowGradient.h"
#include "openfl/events/Event.h"
#include "play/Defeats.h"
#include "screens/MusicBeatState.h"
#include "scripting/DebugLuaText.h"
#include "scripting/ModchartSprite.h"
#include "scripting/ModchartText.h"
#include "scripting/TembraHX.h"
#include "scripting/TembraLua.h"
#include "shaders/ShaderToy.h"
#include "shaders/WiggleEffect.h"
#include "song/PlaySession.h"
#include "song/StageData.h"
#include "widgets/AttachedSprite.h"
#include "widgets/DialogueBox.h"
#include "widgets/DialogueBoxVexil.h"

#include <vector>

// The screen that plays a song. Its members are what the scripts of mods know, in the order in which they
// list them; each concern has a source file of its own beside this one.
//
// A song's life: create() builds everything and ends in startCountdown(), update() calls startSong() when the
// count-in is over, the end of the music calls finishSong() and that endSong(), which opens the next screen.
class PlayState : public MusicBeatState {
  public:
    explicit PlayState(bool clearCache = true);

    // ---- The song and how it was chosen: kept from one play state to the next. These are the names for scripts,
    // C++ says PlaySession. ----
    inline static int &STRUM_X = PlaySession::STRUM_X,
                      &STRUM_X_MIDDLESCROLL = PlaySession::STRUM_X_MIDDLESCROLL;
    inline static Array<> ratingStuff = {
        // Grades, [name, accuracy that it ends below]; the last is for 1
        Array<>{"You Suck!", 0.46}, Array<>{"F", 0.51},   Array<>{"D-", 0.56}, Array<>{"D", 0.59},
        Array<>{"D+", 0.65},        Array<>{"C-", 0.69},  Array<>{"C", 0.73},  Array<>{"C+", 0.77},
        Array<>{"B-", 0.81},        Array<>{"B", 0.84},   Array<>{"B+", 0.87}, Array<>{"A-", 0.9},
        Array<>{"A", 0.93},         Array<>{"A+", 0.95},  Array<>{"S", 0.97},  Array<>{"S+", 0.99},
        Array<>{"S++", 1},          Array<>{"Perfect", 1}};
    static Ref<PlayState> get_instance(); // the play state on show; stays after its end, until the next one
    static Ref<PlayState> set_instance(Ref<PlayState> play);
    inline static ChartData& SONG = PlaySession::SONG;
    inline static String& curStage = PlaySession::curStage;
    inline static bool& isPixelStage = PlaySession::isPixelStage;
    inline static bool& isStoryMode = PlaySession::isStoryMode;
    inline static int& storyWeek = PlaySession::storyWeek;
    inline static Array<String>& storyPlaylist = PlaySession::storyPlaylist;
    inline static int& storyDifficulty = PlaySession::storyDifficulty;
    inline static int &campaignScore = PlaySession::campaignScore,
                      &campaignMisses = PlaySession::campaignMisses;
    inline static bool& seenCutscene = PlaySession::seenCutscene;
    inline static int& deathCounter = PlaySession::deathCounter;
    inline static double& daPixelZoom = PlaySession::daPixelZoom;
    inline static bool& changedDifficulty = PlaySession::changedDifficulty;
    inline static bool& chartingMode = PlaySession::chartingMode;
    inline static double& startOnTime = PlaySession::startOnTime;
    inline static Ref<FlxPoint> prevCamFollow; // the camera goes on from here in the next song of a week
    inline static Ref<FlxObject> prevCamFollowPos;
    inline static bool& inPlayState = PlaySession::inPlayState;

    // ---- Fields ----
    bool clearCache; // release what earlier screens have loaded
    int topTimeSignature = 4;
    bool updateUnderlay = false; // the dark band stays under the player's receptors
    Ref<FlxSprite> laneunderlay;
    Map<String, int> ratingColors = usualRatingColors();
    bool isCameraOnForcedPos = false; // by an event

    // Loaded ahead for changes in the middle of a song
    Map<String, Ref<Boyfriend>> boyfriendMap;
    Map<String, Ref<Character>> dadMap, gfMap;

    // Made by scripts, under their tags
    Map<String> variables;
    Map<String, Ref<FlxTween>> modchartTweens;
    Map<String, Ref<ModchartSprite>> modchartSprites;
    Map<String, Ref<FlxTimer>> modchartTimers;
    Map<String, Ref<FlxSound>> modchartSounds;
    Map<String, Ref<ModchartText>> modchartTexts;
    Map<String, Ref<FlxSave>> modchartSaves;
    Array<Function> shaderUpdates; // called with the frame time at the end of every frame
    Map<String, Ref<shadertoy::FlxShaderToyRuntimeShader>> shaderFixThing; // updated after those
    Map<String> modchartObjects;

    double BF_X = 770, BF_Y = 100, DAD_X = 100, DAD_Y = 100, GF_X = 400, GF_Y = 130;

    // Scrolling
    Ref<FlxTween> songSpeedTween;
    PROPERTY(double, songSpeed);
    String songSpeedType = "multiplicative"; // or "constant"
    double noteKillOffset = 350;             // ms after its time at which a note goes
    PROPERTY(double, playbackRate);

    Ref<FlxSpriteGroup> boyfriendGroup, dadGroup, gfGroup; // at the characters' places on the stage
    double spawnTime = 2000;                               // ms before its time at which a note appears
    Ref<FlxSound> vocals, vocals2;
    Ref<Character> dad, gf;
    Ref<Boyfriend> boyfriend;

    // Notes
    Ref<GroupOf<Note>> notes;      // on their way
    Array<Ref<Note>> unspawnNotes; // still to come, by time
    Array<Record> eventNotes;      // {strumTime, event, value1, value2}, by time
    Ref<FlxSprite> strumLine;

    Ref<FlxPoint> camFollow;     // where the game camera shall look
    Ref<FlxObject> camFollowPos; // where it looks
    Ref<GroupOf<StrumNote>> strumLineNotes, opponentStrums, playerStrums;
    Ref<GroupOf<NoteSplash>> grpNoteSplashes;
    bool camZooming = false; // on the beat
    double camZoomingMult = 1, camZoomingDecay = 1;

    // Score and health
    String curSong = "";
    int gfSpeed = 1;
    double health = 1; // up to 2
    int combo = 0;
    Ref<AttachedSprite> healthBarBG;
    Ref<kavo::SmoothBar> healthBar;
    double songPercent = 0; // up to 1
    Ref<AttachedSprite> timeBarBG;
    Ref<flixel::ui::FlxBar> timeBar;
    int marvs = 0;
    SHARED_FIELD inline static Array<Ref<Rating>>& ratingsData = PlaySession::ratingsData; // best first
    int sicks = 0, goods = 0, bads = 0, shits = 0;

    bool generatedMusic = false; // the notes are there
    bool endingSong = false, startingSong = false;
    bool updateTime = true;

    // Modifiers
    double healthGain = 1, healthLoss = 1;
    bool instakillOnMiss = false;
    PROPERTY(bool, cpuControlled);
    bool practiceMode = false;

    Ref<HealthIcon> iconP1, iconP2;           // player, opponent
    Ref<FlxCamera> camHUD, camGame, camOther; // drawn in the order game, HUD, other
    double cameraSpeed = 1;
    SHARED_FIELD inline static double& headBopSpeed = PlaySession::headBopSpeed;

    Array<String> dialogue = {"blah blah blah", "coolswag"};
    Record dialogueJson = nullptr;

    // Of single stages; null everywhere else
    Ref<BGSprite> dadbattleBlack, dadbattleLight;
    Ref<FlxSpriteGroup> dadbattleSmokes = make<FlxSpriteGroup>();
    Ref<BGSprite> halloweenBG, halloweenWhite;
    Array<int> phillyLightsColors = nullptr;
    Ref<BGSprite> phillyWindow, phillyStreet, phillyTrain;
    Ref<FlxSprite> blammedLightsBlack;
    Ref<BGSprite> phillyWindowEvent;
    Ref<FlxSound> trainSound;
    Ref<PhillyGlowGradient> phillyGlowGradient;
    Ref<FlxTypedGroup> phillyGlowParticles;
    int limoKillingState = 0;
    Ref<BGSprite> limo, limoMetalPole, limoLight, limoCorpse, limoCorpseTwo, bgLimo;
    Ref<GroupOf<BGSprite>> grpLimoParticles;
    Ref<GroupOf<BackgroundDancer>> grpLimoDancers;
    Ref<BGSprite> fastCar, upperBoppers, bottomBoppers, santa;
    double heyTimer = 0;
    Ref<BackgroundGirls> bgGirls;
    Ref<WiggleEffect> wiggleShit = make<WiggleEffect>(); // for scripts
    Ref<BGSprite> bgGhouls, tankWatchtower, tankGround;
    Ref<FlxTypedGroup> tankmanRun;
    Ref<GroupOf<BGSprite>> foregroundSprites;

    int songScore = 0, songHits = 0, songMisses = 0;
    Ref<text::FlxText> scoreTxt, timeTxt;
    Ref<FlxTween> scoreTxtTween;
    double defaultCamZoom = 1.05, defaultHUDZoom = 1;
    Array<String> singAnimations = {"singLEFT", "singDOWN", "singUP", "singRIGHT"}; // of the lanes
    bool inCutscene = false, skipCountdown = false;
    double songLength = 0; // ms
    SHARED_FIELD inline static bool& headsBop = PlaySession::headsBop;
    Array<double> boyfriendCameraOffset = nullptr, opponentCameraOffset = nullptr,
                  girlfriendCameraOffset = nullptr;
    String storyDifficultyText = "", detailsText = "", detailsPausedText = "";

    Array<bool> keysPressed; // lanes that were pressed at least once
    double boyfriendIdleTime = 0;
    bool boyfriendIdled = false;

    Array<Ref<TembraLua>> luaArray;
    Array<Ref<kavo::TembraHX>> haxeArray;
    Ref<GroupOf<DebugLuaText>> luaDebugGroup;
    String introSoundsSuffix = "";

    // Key codes, and the actions of the lanes
    Array<int> debugKeysChart = nullptr, debugKeysCharacter = nullptr;
    Array<Array<int>> keysArray = nullptr;
    Array<String> controlArray = nullptr;

    SHARED_FIELD inline static double& iconSize = PlaySession::iconSize;
    Map<String, String> precacheList;       // key: "image", "sound" or "music"
    Array<double> worldRatingPos = nullptr; // of the pop-ups, where the stage has a place for them
    double tempRatingScale = 1;
    Map<String, Array<String>> runtimeShaders; // [fragment, vertex, kind]
    int dialogueCount = 0;
    Ref<DialogueBoxVexil> vexilDialogue;

    // Countdown and end
    Ref<FlxTimer> startTimer, finishTimer;
    Ref<FlxSprite> countdownThreeLol, countdownReady, countdownSet, countdownGo;
    Ref<FlxTween> scoreColTween;
    int previousFrameTime = 0, lastReportedPlayheadPosition = 0;
    double songTime = 0;
    int debugNum = 0;
    Map<String, bool> noteTypeMap, eventPushedMap; // in this chart
    bool skipArrowStartTween = false;
    bool paused = false, canReset = true, startedCountdown = false, canPause = true;
    double limoSpeed = 0;
    bool isDead = false;
    Ref<FlxTween> cameraTwn;
    bool transitioning = false;
    Ref<FlxSpriteGroup> achievementObj;

    // Accuracy, and the pop-ups of a hit
    int totalPlayed = 0;
    double totalNotesHit = 0;
    bool showCombo = false, showComboNum = true, showRating = true;
    Ref<FlxSprite> rating, lastRating = make<FlxSprite>(), comboSpr;
    Ref<FlxTween> ratingTween;
    Ref<FlxTypedGroup> numGroup = make<FlxTypedGroup>(), noteDiffGroup = make<FlxTypedGroup>();
    Ref<FlxTween> noteDiffTween, diffTween2;
    Array<bool> strumsBlocked; // lanes that take no input

    // Of single stages
    bool fastCarCanDrive = true;
    Ref<FlxTimer> carTimer;
    bool trainMoving = false;
    double trainFrameTiming = 0;
    int trainCars = 8;
    bool trainFinishing = false;
    int trainCooldown = 0;
    bool startedMoving = false;
    double tankX = 400, tankSpeed, tankAngle;

    int lastStepHit = -1;
    int lightningStrikeBeat = 0, lightningOffset = 8;
    int lastBeatHit = -1;
    String ratingName = "?";
    double ratingPercent = 0;
    String ratingFC; // "SFC", "GFC", "FC", "SDCB", "Clear" or ""
    int curLight = -1, curLightEvent = -1;

    // ---- creation.cpp ----
    void create() override;
    void destroy() override;

    // ---- chart.cpp, hud.cpp ----
    void generateSong(String dataPath);
    void generateStaticArrows(int player);
    int sortByShit(Ref<Note> a, Ref<Note> b) const; // by time
    int sortByTime(Record a, Record b) const;

    // ---- pace.cpp, score.cpp ----
    double get_songSpeed() const { return songSpeed_; }
    double set_songSpeed(double speed);
    double get_playbackRate() const { return playbackRate_; }
    double set_playbackRate(double rate);
    bool get_cpuControlled() const { return cpuControlled_; }
    bool set_cpuControlled(bool on);

    // ---- characters.cpp, script_files.cpp ----
    void addBehindBF(Ref<FlxObject> object);
    void addBehindDad(Ref<FlxObject> object);
    void addBehindGF(Ref<FlxObject> object);
    void addCharacterToList(String character, int role); // 0 the player, 1 the opponent, 2 the girlfriend
    void startCharacterLua(String character);
    HIDDEN void changeDefeat(); // the player's character has changed
    void startCharacterPos(Ref<Character> character, bool standsForGirlfriend = false);
    void reloadHealthBarColors();

    // ---- preloading.cpp, runtime_shaders.cpp ----
    void cacheCountdown();
    void cachePopUpScore();
    Ref<flixel::addons::display::FlxRuntimeShader> createRuntimeShader(String name);
    bool initLuaShader(String name, int glslVersion = 120);
    // Reads the texts of a shader and compiles them, so that nobody waits for that later. False without any.
    HIDDEN bool loadShader(const String& name, const String& kind);

    // ---- stages/ ----
    void fastCarDrive();
    void resetFastCar();
    void resetLimoKill();
    void killHenchmen();
    void lightningStrikeShit();
    void moveTank(double elapsed = 0);
    void trainStart();
    void trainReset();
    void updateTrainPos();

    // ---- frame.cpp ----
    void update(double elapsed) override;
    void onWindowClose() override;

    // ---- input.cpp ----
    void onKeyPress(Ref<openfl::events::KeyboardEvent> event);
    void onKeyRelease(Ref<openfl::events::KeyboardEvent> event);
    int getKeyFromEvent(int key) const; // the lane, -1 for none
    void keyShit();                     // held keys, every frame
    bool getControl(String name) const;
    Array<bool> parseKeys(String suffix = "") const;
    int sortHitNotes(Ref<Note> a, Ref<Note> b) const;
    HIDDEN void releaseLanesLetGo();
    HIDDEN void endSinging(); // of the player's character, when it has held its pose long enough

    // ---- hits.cpp ----
    void goodNoteHit(Ref<Note> note);
    void opponentNoteHit(Ref<Note> note);
    void noteMiss(Ref<Note> note);
    void noteMissPress(int lane = 1);
    void spawnNoteSplash(double x, double y, int lane, Ref<Note> note = nullptr);
    void spawnNoteSplashOnNote(Ref<Note> note);
    void StrumPlayAnim(bool isOpponent, int lane, double time);

    // ---- score.cpp ----
    void RecalculateRating(bool isMiss = false);
    void updateScore(bool isMiss = false, bool isQuiet = false);
    void popUpScore(Ref<Note> note);

    // ---- beats.cpp ----
    void stepHit() override;
    void beatHit() override;
    void sectionHit() override;
    HIDDEN std::vector<Ref<FlxSound>> tracks() const; // the music and the voices, those that there are
    void resyncVocals();
    void setSongTime(double time);
    void clearNotesBefore(double time);
    void KillNotes(); // events too

    // ---- interruptions.cpp ----
    void openSubState(Ref<FlxSubState> sub) override;
    void closeSubState() override;
    void onFocus() override;
    void onFocusLost() override;
    void openPauseMenu();
    void openChartEditor();
    bool doDeathCheck(bool skipHealthCheck = false);
    static void cancelMusicFadeTween();
    HIDDEN static void returnToMenu(); // to the one in which the song was chosen

    // ---- countdown.cpp ----
    void startCountdown();
    void startSong();

    // ---- song_end.cpp ----
    void finishSong(bool ignoreNoteOffset = false);
    void endSong();

    // ---- cutscenes.cpp ----
    void startAndEnd(); // goes on after one
    // Both: whether there is something to see.
    bool startDialogue(Record dialogueFile, String song = nullptr);
    bool startVideo(String name);
    void startNextDialogue();
    void skipDialogue();
    void schoolIntro(Ref<DialogueBox> dialogueBox = nullptr);
    void tankIntro();

    // ---- awards.cpp ----
    String checkForAchievement(Array<String> achievesToCheck = nullptr); // what this call has unlocked
    void startAchievement(String achieve);
    void achievementEnd();
    // Neither practising nor watching the bot, as the player has set it: only then scores and most awards
    // count, whatever scripts switch on in the middle of a song.
    HIDDEN static bool isUnaided();

    // ---- events.cpp ----
    void eventPushed(Record event); // prepares what it will need
    double eventNoteEarlyTrigger(Record event);
    void checkEventNote();
    void triggerEventNote(String name, String value1, String value2);

    // ---- script_bridge.cpp ----
    // Give 0 to go on, 1 to stop what the game would do next, or another answer of a script.
    Value callOnLuas(String hook, Array<> arguments, bool ignoreStops = true,
                     Array<String> exclusions = nullptr);
    Value callOnHaxes(String hook, Array<> arguments, bool ignoreStops = true,
                      Array<String> exclusions = nullptr);
    void setOnLuas(String variable, Value value); // and on the Haxe-syntax scripts
    void setOnHaxes(String variable, Value value);
    // Both kinds of scripts hear of it, "onBeatHit" as "beatHit" where that is the other kind's name.
    // False when one of them stops what would follow.
    HIDDEN bool callOnScripts(const char* hook, const Array<>& arguments = {}, bool ignoreStops = true);
    HIDDEN void callNoteHooks(std::initializer_list<const char*> hooks, const Ref<Note>& note);
    Ref<FlxSprite> getLuaObject(String tag, bool text = true);
    void addTextToDebug(String text, FlxColor color);

    // ---- camera.cpp ----
    void moveCamera(bool isDad);
    void moveCameraSection();
    void tweenCamIn();
    void snapCamFollowToPos(double x, double y);

    HIDDEN String songName() const; // as its folder is called

  protected:
    double songSpeed_ = 1, playbackRate_ = 1;
    bool cpuControlled_ = false;

  private:
    // The steps of create()
    void readSettings();
    void openChart();
    StageLayout readStage();
    void addCharacterGroups();
    String chooseGirlfriend();
    void createCharacters(bool withGirlfriend);
    Defeats defeats;
    void readDialogue();
    void createStrumLine();
    void createTimeBar();
    void createReceptorGroups();
    void loadTracks();
    void addEvents(const ChartData& chart);
    void createCameraFollowing();
    void createHealthDisplay();
    void showOnHUD();
    void startIntro();
    void beginStory();
    int storiesBegun = 0; // talks, films and sub-screens
    void goOnWithoutStory();
    bool showsFilm = false;
    void listSoundsToLoad();
    void loadListedAssets();
    void loadDefeat();
    void sendPictures();
    void listenToKeys(bool listen);
    void showObjectsToHaxes();

    // A "thing" is what a script belongs to: "stages/limo".
    void startScriptsIn(const String& folder);
    void startScripts(const String& thing);
    void startLuaScript(const String& thing);
    void startHaxeScripts(const String& thing);
    void startChartScripts();
    void startScript(const String& path);
    void endScripts();
};
