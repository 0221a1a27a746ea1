/*
 * Sets up the play state for a song and takes it down again. create() reads settings, chart and
 * stage layout first, then builds the stage, the characters, the notes and the HUD, with scripts
 * started in between, and ends with the intro and the caches. The helpers hand results on through
 * members of PlayState and static fields of PlaySession, so a step may need what an earlier one
 * has set. destroy() also resets what outlives the state, such as key listeners, speeds and the
 * global sound list.
 */
#include "play/GameOverSubstate.h"
#include "play/PauseSubState.h"
#include "play/PlayState.h"
#include "play/stages/built_in_stages.h"
#include "screens/CustomFadeTransition.h"
#include "screens/scene_cameras.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/Conductor.h"
#include "song/Song.h"
#include "song/StageData.h"
#include "song/WeekData.h"

// How early an event happens its own script may say, and the song's: by now all of them run.
static void bringEventsForward(PlayState& play) {
    // Null events go first, since the loop reads fields of each one. Sorting comes last, because
    // the new times can change the order: an event at 1000 ms with a lead of 280 moves to 720,
    // ahead of one at 800. checkEventNote() stops at the first event that isn't due yet and so
    // relies on this order.
    play.eventNotes = play.eventNotes.filter([](const Record& event) { return !event.isNull(); });
    for (Record event : play.eventNotes)
        event.set("strumTime", event["strumTime"].toFloat() - play.eventNoteEarlyTrigger(event));
    play.eventNotes.sort([&play](const Record& a, const Record& b) { return play.sortByTime(a, b); });
}

// Scripts run in the middle of this and see what is there by then, and whatever is added later lies on top:
// the order of the steps is part of what mods rely on.
void PlayState::create() {
    if (ClientPrefs::ratingPosition == "HUD") tempRatingScale = ClientPrefs::ratingScale;
    if (clearCache) Paths::freeOldAssets();
    PlaySession::instance = this;
    readSettings();
    SceneCameras{camGame, camHUD, camOther}.open();
    grpNoteSplashes = make<GroupOf<NoteSplash>>();
    persistentUpdate = persistentDraw = true;
    openChart();

    const StageLayout layout = readStage();
    const BuiltInStage& stage = shownStage();
    stage.build(*this);
    if (songName() == "stress") GameOverSubstate::characterName = "bf-holding-gf-dead";
    // Uses isPixelStage, which readStage() has set. The count-in appends the suffix to its sound
    // names, as in intro3-pixel.
    if (PlaySession::isPixelStage) introSoundsSuffix = "-pixel";
    // The groups take their place below the foreground now, although the characters are created
    // only after the first scripts have run.
    addCharacterGroups();
    stage.buildForeground(*this);
    luaDebugGroup = make<GroupOf<DebugLuaText>>();
    luaDebugGroup->cameras = {camOther};
    add(luaDebugGroup);

    startScriptsIn("scripts/");
    startScripts("stages/" + PlaySession::curStage);
    callOnHaxes("create", {});

    createCharacters(!layout.hide_girlfriend);
    stage.charactersReady(*this);
    readDialogue();
    // The position is static and may still be that of an earlier song; startCountdown() sets the
    // real lead-in.
    Conductor::songPosition = -5000;

    createStrumLine();
    createTimeBar();
    createReceptorGroups();
    generateSong(PlaySession::SONG.song);
    startChartScripts();

    createCameraFollowing();
    createHealthDisplay();
    showOnHUD();
    startingSong = true;
    startScriptsIn("data/" + songName() + "/");
    bringEventsForward(*this);

    startIntro();
    RecalculateRating();
    listSoundsToLoad();
    DiscordClient::changePresence(detailsText, PlaySession::SONG.song + " (" + storyDifficultyText + ")",
                                  iconP2->getCharacter());
    listenToKeys(true);
    if (songName() != "tutorial") camZooming = true;
    // safeFrames counts frames at 60 per second: 10 of them are about 166.7 ms, or 250 ms of song
    // at a rate of 1.5, so the window keeps its length in real time.
    Conductor::safeZoneOffset = ClientPrefs::safeFrames / 60 * 1000 * playbackRate;
    showObjectsToHaxes();
    callOnScripts("onCreatePost");
    MusicBeatState::create();

    // Caching waits for the scripts' onCreatePost, so that a sound suffix changed there is the one
    // that gets loaded.
    cacheCountdown();
    cachePopUpScore();
    loadListedAssets();
    Paths::clearUnusedMemory();
    CustomFadeTransition::nextCamera = camOther; // create() of the base has used it
}

void PlayState::destroy() {
    DiscordClient::changeClientID(DiscordClient::defaultID);
    endScripts();
    listenToKeys(false);
    // These are static and would carry this song's speed over into the next screens.
    FlxAnimationController::globalSpeed = PlaySession::playbackRate = 1;
    if (FlxG::sound->music) FlxG::sound->music->pitch = 1;
    // The state can be left before generateSong() has made any notes.
    if (notes) KillNotes();
    for (const Ref<FlxSound>& track : {vocals, vocals2}) {
        if (!track) continue;
        track->destroy();
        FlxG::sound->list->remove(Ref<FlxBasic>(track), true); // else the list grows with every song
    }
    MusicBeatState::destroy();
    // The base class destroys what has been added to the state. These three are added by
    // startCountdown(), so they'd be missed if it never ran; if it did, they no longer exist here
    // and are skipped.
    for (const Ref<FlxBasic>& part :
         {Ref<FlxBasic>(timeBarBG), Ref<FlxBasic>(timeBar), Ref<FlxBasic>(timeTxt)})
        if (part && part->exists) part->destroy(); // they come with the count-in only
}

// The name in its path form, which the comparisons with "stress" and "tutorial" and the song's
// data folder all go by.
String PlayState::songName() const { return Paths::formatToSongPath(PlaySession::SONG.song); }

void PlayState::readSettings() {
    auto keysOf = [](const char* action) { return ClientPrefs::copyKey(ClientPrefs::keyBinds[action]); };
    auto modifier = [](const char* name, Value usual) {
        return ClientPrefs::getGameplaySetting(name, usual);
    };

    // Static fields keep what the last song left in them, so they are set afresh here.
    PlaySession::iconSize = ClientPrefs::tinyIcons ? 0.8 : 1;
    PlaySession::headBopSpeed = 1;
    PlaySession::headsBop = true;
    debugKeysChart = keysOf("debug_1");
    debugKeysCharacter = keysOf("debug_2");
    PauseSubState::songName = nullptr;
    playbackRate = modifier("songspeed", 1).toFloat();
    // The position in the array is the lane, 0 for left to 3 for right; controlArray has to keep
    // the same order, and keysPressed gets one entry for each lane.
    keysArray = {keysOf("note_left"), keysOf("note_down"), keysOf("note_up"), keysOf("note_right")};
    controlArray = {"NOTE_LEFT", "NOTE_DOWN", "NOTE_UP", "NOTE_RIGHT"};
    PlaySession::ratingsData = Rating::all();
    for (int lane = 0; lane < keysArray.length; ++lane) keysPressed.push(false);
    if (FlxG::sound->music) FlxG::sound->music->stop();

    healthGain = modifier("healthgain", 1).toFloat();
    healthLoss = modifier("healthloss", 1).toFloat();
    instakillOnMiss = modifier("instakill", false).toBool();
    practiceMode = modifier("practice", false).toBool();
    cpuControlled = modifier("botplay", false).toBool();
}

void PlayState::openChart() {
    if (PlaySession::SONG.isNull()) PlaySession::SONG = Song::loadFromJson("tutorial", "tutorial");
    Conductor::mapBPMChanges(PlaySession::SONG);
    Conductor::changeBPM(PlaySession::SONG.bpm);
    storyDifficultyText = CoolUtil::difficulties[PlaySession::storyDifficulty];
    // A difficulty that isn't in the list gives null, which becomes an empty text for the presence
    // line.
    if (storyDifficultyText.isNull()) storyDifficultyText = "";
    const Ref<WeekData> week = WeekData::getCurrentWeek();
    detailsText = PlaySession::isStoryMode ? "Story Mode: " + (week ? week->weekName : "") : "Freeplay";
    detailsPausedText = "Paused - " + detailsText;
    GameOverSubstate::resetVariables();
}

StageLayout PlayState::readStage() {
    PlaySession::curStage = StageData::stageOf(PlaySession::SONG);
    // Written back into the chart, so that whoever reads the stage from there gets the resolved
    // name.
    PlaySession::SONG.set("stage", PlaySession::curStage);
    const StageLayout layout = StageData::getLayout(PlaySession::curStage);
    defaultCamZoom = layout.defaultZoom;
    PlaySession::isPixelStage = layout.isPixelStage;
    if (PlaySession::isPixelStage && ClientPrefs::ratingPosition == "WORLD") tempRatingScale = 0.75;
    BF_X = layout.boyfriend[0], BF_Y = layout.boyfriend[1];
    GF_X = layout.girlfriend[0], GF_Y = layout.girlfriend[1];
    DAD_X = layout.opponent[0], DAD_Y = layout.opponent[1];
    worldRatingPos = layout.world_rating_position;
    cameraSpeed = layout.camera_speed;
    boyfriendCameraOffset = layout.camera_boyfriend;
    opponentCameraOffset = layout.camera_opponent;
    girlfriendCameraOffset = layout.camera_girlfriend;

    boyfriendGroup = make<FlxSpriteGroup>(BF_X, BF_Y);
    dadGroup = make<FlxSpriteGroup>(DAD_X, DAD_Y);
    gfGroup = make<FlxSpriteGroup>(GF_X, GF_Y);
    return layout;
}

void PlayState::createCameraFollowing() {
    const Ref<FlxPoint> start = make<FlxPoint>(girlfriendCameraOffset[0], girlfriendCameraOffset[1]);
    // Without a girlfriend, the camera starts at the bare offset from the stage layout.
    if (gf) {
        const Ref<FlxPoint> middle = gf->getGraphicMidpoint();
        start->set(start->x + middle->x + gf->cameraPosition[0],
                   start->y + middle->y + gf->cameraPosition[1]);
    }
    camFollow = make<FlxPoint>();
    camFollowPos = make<FlxObject>(0, 0, 1, 1);
    snapCamFollowToPos(start->x, start->y);
    // A camera position kept from before replaces the new one, so the view goes on from there. The
    // exchange empties the static field, so it is used only once.
    if (prevCamFollow) camFollow = std::exchange(prevCamFollow, nullptr);
    if (prevCamFollowPos) camFollowPos = std::exchange(prevCamFollowPos, nullptr);
    add(camFollowPos);

    FlxG::camera->follow(camFollowPos, FlxCameraFollowStyle::LOCKON, 1);
    FlxG::camera->zoom = defaultCamZoom;
    FlxG::camera->focusOn(camFollow);
    FlxG::worldBounds->set(0, 0, FlxG::width, FlxG::height);
    FlxG::fixedTimestep = false;
    moveCameraSection();
}

void PlayState::listenToKeys(bool listen) {
    if (ClientPrefs::controllerMode) return;
    for (auto [event, handler] : {std::pair("keyDown", "onKeyPress"), std::pair("keyUp", "onKeyRelease")}) {
        // Looked up by name both times; removal depends on getting a function equal to the one
        // that was added.
        const Function method = getProperty(this, handler).to<Function>();
        if (listen) FlxG::stage->addEventListener(event, method);
        else FlxG::stage->removeEventListener(event, method);
    }
}

// Has to run after all of these have been created and before onCreatePost, where scripts may use
// the names.
void PlayState::showObjectsToHaxes() {
    for (const char* name :
         {"boyfriend", "dad", "gf", "iconP1", "iconP2", "healthBarBG", "healthBar", "scoreTxt", "timeTxt",
          "timeBarBG", "timeBar", "playerStrums", "opponentStrums", "strumLineNotes", "strumLine", "notes"})
        setOnHaxes(name, getProperty(this, name));
}
