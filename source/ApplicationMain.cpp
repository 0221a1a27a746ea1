#include "ApplicationMain.h"

#include "Main.h"
#include "lime/app/Application.h"
#include "openfl/utils/Assets.h"
#include "runtime/script_call.h"
#include "runtime/std/Sys.h"

#include <malloc.h>

using lime::app::Application;
using platform::WindowSettings;

static constexpr char TITLE[] = "Mirdal Tavis Tembra': Kavo Engine";

static Map<String, String> projectSettings() {
    return {
        {"build", "1"},
        {"company", "orvandale"},
        {"file", "Kavo"},
        {"name", TITLE},
        {"packageName", "com.orvandale.kavo"},
        {"version", "0.2.8"},
    };
}

// ---- the window ----

template <auto attribute> static void set(WindowSettings& settings, const Value& value) {
    using Type = std::decay_t<decltype(settings.*attribute)>;
    if constexpr (std::is_same_v<Type, std::string>) settings.*attribute = value.text().std();
    else if constexpr (std::is_same_v<Type, std::optional<int>>) settings.*attribute = value.toInt();
    else settings.*attribute = value.to<Type>();
}

static constexpr struct {
    const char* name;
    void (*set)(WindowSettings&, const Value&);
} attributes[] = {
    {"title", set<&WindowSettings::title>},
    {"width", set<&WindowSettings::width>},
    {"height", set<&WindowSettings::height>},
    {"x", set<&WindowSettings::x>},
    {"y", set<&WindowSettings::y>},
    {"frameRate", set<&WindowSettings::frameRate>},
    {"resizable", set<&WindowSettings::resizable>},
    {"borderless", set<&WindowSettings::borderless>},
    {"fullscreen", set<&WindowSettings::fullscreen>},
    {"hidden", set<&WindowSettings::hidden>},
    {"maximized", set<&WindowSettings::maximized>},
    {"minimized", set<&WindowSettings::minimized>},
    {"alwaysOnTop", set<&WindowSettings::alwaysOnTop>},
    {"allowHighDPI", set<&WindowSettings::allowHighDPI>},
    {"antialiasing", set<&WindowSettings::antialiasing>},
    {"depth", set<&WindowSettings::depth>},
    {"stencil", set<&WindowSettings::stencil>},
    {"vsync", set<&WindowSettings::vsync>},
};

static WindowSettings windowSettings(const Record& config) {
    WindowSettings settings{.title = TITLE};
    for (auto [name, set] : attributes)
        if (!config.isNull() && !config[name].isNull()) set(settings, config[name]);
    return settings;
}

// ---- the asset libraries ----

void ManifestResources::init(Record config) {
    using openfl::utils::Assets;
    rootPath = config.isNull() ? String("./") : config.get("rootPath", "./"_s);
    preloadLibraries = {};
    for (const String& name : Assets::libraries.keys()) preloadLibraries.push(Assets::getLibrary(name));
    Assets::registerLibraries(rootPath);
    preloadLibraryNames = Assets::libraryPaths.keys().filter(
        [](const String& name) { return !preloadLibraries.contains(Assets::getLibrary(name)); });
}

// ---- the start ----

// Graphics drivers ask for a megabyte or two each frame and give them back; lists of scripts and charts grow by as
// much. Left to itself, the C library returns them to the system every time and takes a third longer to send a frame
// off.
// Pictures and sounds are larger and do go back, and all threads share one heap: else the game grows with each song.
static void setUpMemory() {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_MMAP_THRESHOLD, 2 << 20);
    mallopt(M_ARENA_MAX, 1);
}

void ApplicationMain::open(const Record& config) {
    setUpMemory();
    const Ref<Application> application = Application::current ? Application::current : make<Application>();
    ManifestResources::init(config);
    application->meta = projectSettings();
    application->open(windowSettings(config));
    application->guard([] { start(openfl::Lib::current->stage); });
}

void ApplicationMain::create(Record config) {
    if (ScriptCall::isRunning()) raise("The game runs already");
    open(config);
    Sys::exit(Application::current->exec());
}

void ApplicationMain::start(Ref<openfl::display::Stage> stage) {
    Main::main();
    stage->dispatchEvent(make<openfl::events::Event>(openfl::events::Event::RESIZE));
}
