/*
 * Sets up the whole game around one display object. main() puts a Main on the display list; its
 * constructor hooks the window's resizing and waits for ADDED_TO_STAGE, whose listener calls init
 * and through it setupGame. That works in a fixed order: crash listener, engine hooks, the save,
 * preferences, language, window size, then the FlxGame and what lies above it, and last the
 * handlers for closing. Listeners that need the object reach it through the static instance, so
 * that is set before they are added.
 */
#include "Main.h"

#include "broken_mods.h"
#include "crash_report.h"
#include "flixel/system/ui/FlxSoundTray.h"
#include "lime/app/Application.h"
#include "menus/FreeplayState.h"
#include "menus/TitleState.h"
#include "openfl/utils/Assets.h"
#include "platform/files/door.h"
#include "platform/host.h"
#include "runtime/saves.h"
#include "runtime/std/Sys.h"
#include "screens/screen_override.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Locale.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "shell/DiscordClient.h"

#include <algorithm>
#include <cstdio>

using flixel::system::frontEnds::SoundFrontEnd;
using flixel::system::ui::FlxSoundTray;
using lime::app::Application;
using openfl::events::Event;
using openfl::events::UncaughtErrorEvent;

Array<String> Main::errorCrashFunnies = {
    "Oops.",
    "Not a fun day, I take it?",
    "Sorry to bring your tembra' to a halt.",
    "Main isn't supposed to hold this much.",
    "Flixel is wonderful.",
    "No controlly is cannoli.",
    "Not feeling it today, here's your error.",
    "Check for semicolons, kids.",
    "Class is screwed. Or maybe not, I don't know.",
    "How many headaches have you been through today?",
    "Don't null-ly reference your objects, y'all!",
    "It worked on the other machine.",
    "That note was not in the chart.",
};

void Main::main() { openfl::Lib::current->addChild(make<Main>()); }

Main::Main() : initialState(classFor<TitleState>()) {
    instance = this;
    // These two are references to kavo::FPS::shown and ClientPrefs::gameRuns, so writing them here
    // resets those as well.
    fpsVar = nullptr;
    gameInitialized = false;
    Application::current->window->onResize->add([](int width, int) { windowResized(width); });
    addEventListener(Event::ADDED_TO_STAGE, [] { instance->init(); });
}

// An object that is removed and added again gets the event again; the test keeps it from building
// a second game.
void Main::init(Value) {
    if (!game) setupGame();
}

// The listener is in place before the game and the info display exist, hence both tests. The sound
// tray grows with the window: 1920 pixels over a game 1280 wide give 1920 / 1280 * 2 = 3. The
// conversion to double keeps the fraction.
void Main::windowResized(int width) {
    if (fpsVar) fpsVar->updatePosition();
    if (FlxG::game) FlxG::game->soundTray->_defaultScale = double(width) / FlxG::width * 2;
}

// Two whole numbers with a colon; whatever else was stored leaves 16:9.
void Main::applyAspectRatio() {
    constexpr int LOWEST = 540, HIGHEST = 4096; // in a lower one the options don't fit
    // What sscanf can't read stays 0, and both zeros lead to a height of 0, which the range
    // refuses. "4:3" gives 1280 / 4 * 3 = 960; "21:9" gives 548.57, cut to 548; "32:9" gives 360,
    // too low, so gameHeight stays as it was.
    int across = 0, down = 0;
    std::sscanf(ClientPrefs::aspectRatio.c_str(), "%d:%d", &across, &down);
    const double height = across > 0 ? 1280.0 / across * down : 0;
    if (height >= LOWEST && height <= HIGHEST) gameHeight = int(height);

    const Ref<lime::ui::Window> window = Application::current->window;
    const platform::Area room = platform::host().room();
    // The smaller ratio makes both sides fit. A room of 1024 by 700 and a game of 1280 by 720 give
    // min(0.8, 0.97) = 0.8, so a window of 1024 by 576, moved 62 pixels below the room's top to be
    // centred.
    const double scale = std::min(double(room.width) / gameWidth, double(room.height) / gameHeight);
    if (scale < 1) { // as on many laptops
        const int shownWidth = int(gameWidth * scale), shownHeight = int(gameHeight * scale);
        window->resize(shownWidth, shownHeight);
        window->move(room.x + (room.width - shownWidth) / 2, room.y + (room.height - shownHeight) / 2);
    } else if (gameHeight != 720) {
        window->resize(gameWidth, gameHeight);
        // Half of the difference to 720 goes above: at a height of 960 the window moves up by 120,
        // at 548 it moves down by 86.
        window->y -= int((gameHeight - 720) * 0.5);
    }
}

// What only the game knows, for parts of the engine.
static void giveHooksToEngine() {
    SoundFrontEnd::findSound = [](const String& name) -> Value { return Paths::sound(name); };
    SoundFrontEnd::musicChanges = FreeplayState::destroyFreeplayVocals; // they sang to the old one
    // This replaces the whole structure, so the two loops below have to append after it.
    platform::files::contentNames = {
        .scriptEndings = {"lua"},
        // what parts a picture has, what happens in a song, and icons by names that come before the game's
        .companions = {"images/*.txt", "images/*.xml", "images/*.json", "data/*/events.json",
                       "images/icons/*"}};
    for (const String& folder : Paths::ignoreModFolders)
        platform::files::contentNames.sharedFolders.push_back(folder.std());
    for (const String& ending : scriptFileTypes)
        platform::files::contentNames.scriptEndings.push_back(ending.std());
    // The text is looked up at each call, so the hook can be given before Locale::init has run.
    FlxSoundTray::volumeText = [] { return kavo::Locale::get("volumeText"); };
}

void Main::setupGame() {
    loaderInfo->uncaughtErrorEvents->addEventListener(
        UncaughtErrorEvent::UNCAUGHT_ERROR, [](Ref<UncaughtErrorEvent> event) { instance->onCrash(event); });
    giveHooksToEngine();
    ClientPrefs::loadDefaultKeys();
    // The save is bound before loadPrefs, and loadPrefs comes before applyAspectRatio, which reads
    // ClientPrefs::aspectRatio.
    FlxG::save = make<FlxSave>();
    FlxG::save->bind("tembra", ClientPrefs::SAVE_FOLDER);
    ClientPrefs::keepSaved();
    saves::folderOfScripts = CoolUtil::getSavePath().std();
    broken_mods::begin();
    Sys::scriptExits = broken_mods::end;
    ClientPrefs::loadPrefs(); // what the game object is made from
    kavo::Locale::init();
    // Has to come before the FlxGame is made, since that takes gameHeight as an argument.
    applyAspectRatio();

    game =
        make<FlxGame>(gameWidth, gameHeight, initialState, framerate, framerate, skipSplash, startFullscreen);
    game->focusLostFramerate = 60;
    addChild(game);
    // Being ClientPrefs::gameRuns by another name, this is already true when loadPrefs runs for
    // the second time.
    gameInitialized = true;
    PlayerSettings::init();
    ClientPrefs::loadPrefs(); // now the game and the player's keys too
    FlxG::autoPause = ClientPrefs::pauseOnFocusLost;

    // Later children are drawn above earlier ones: first the game, then the outlines, then the
    // text itself.
    fpsVar = make<kavo::FPS>(3, 3, FlxColor::WHITE);
    for (const Ref<openfl::text::TextField> outline : fpsVar->borders) addChild(outline);
    addChild(fpsVar);

    constexpr char COCONUT[] = "assets/images/coconut.jpg";
    if (openfl::utils::Assets::exists(COCONUT)) openfl::utils::Assets::getImage(COCONUT, true);
    else trace("No "_s + COCONUT);

    const Ref<lime::utils::Signal> onClose = Application::current->window->onClose;
    onClose->add([] { FlxG::save->flush(); }); // screens note the window's mode in it, every frame
    onClose->add([] { broken_mods::end(); });
    // The shutdown belongs to the initialisation made here; if the client is already running,
    // neither is added.
    if (!DiscordClient::isInitialized) {
        DiscordClient::initialize();
        onClose->add([] { DiscordClient::shutdown(); });
    }
}

void Main::__enterFrame(int) { broken_mods::noteFrame(); }

// broken_mods is asked first. If it can go on after this error, nothing more happens here;
// otherwise the error's text and stack go into the final report.
void Main::onCrash(Ref<UncaughtErrorEvent> event) {
    if (broken_mods::outlives(event->raised)) return;
    endWithCrashReport(event->error.text(), event->raised.stack);
}
