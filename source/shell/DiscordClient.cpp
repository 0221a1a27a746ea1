/*
 * Turns what the player is doing into JSON and hands it to one shared connection. A background
 * thread calls process() on it about every two seconds, while the connection reports back on a
 * thread of its own. Changing the ID stops the connection and starts it again under the new one;
 * shutdown() ends the background thread first and then the connection.
 */
#include "shell/DiscordClient.h"

#include "lua/State.h"
#include "platform/background.h"
#include "platform/presence.h"
#include "runtime/std/Date.h"
#include "runtime/std/Json.h"
#include "settings/versions.h"

#include <atomic>
#include <thread>

// Built at the first call, which C++ guarantees to happen once even when several threads arrive
// together.
static platform::Presence& presence() {
    static platform::Presence connection;
    return connection;
}

// ---- the thread that talks ----

// Screens tell more than friends want to read, editors with every letter: the newest goes out now and then.
static void goOnTalking(const std::stop_token& end) {
    do presence().process();
    while (platform::pause(end, std::chrono::seconds(2)));
}

static std::jthread talk;
// Atomic because callers of changePresence() set it while the connection's thread reads it.
static std::atomic<bool> hasShown;

// ---- what is told ----

static Record withoutEmpty(const Record& record) {
    Record kept;
    for (const String& name : record.fields()) {
        const Value value = record[name];
        // Zero counts as empty, so a time that wasn't asked for drops out of the record.
        const bool isEmpty =
            value.isNull() || (value.isText() && value.toText().isEmpty()) || value == Value(0.0);
        if (!isEmpty) kept.set(name, value);
    }
    return kept;
}

static std::string activity(const String& details, const String& state, const String& smallImageKey,
                            double start, double end) {
    // Milliseconds become whole seconds: a start of 1000500 with a duration of 90000 gives 1000
    // and 1090.
    const Record times = withoutEmpty({{"start", std::trunc(start / 1000)}, {"end", std::trunc(end / 1000)}});
    Record pictures = withoutEmpty({{"large_image", "icon"},
                                    {"large_text", "Engine Version: v" + Versions::kavoEngineVersion},
                                    {"small_image", smallImageKey}});
    Record told = withoutEmpty({{"details", details}, {"state", state}, {"assets", pictures}});
    // withoutEmpty() doesn't drop empty records, hence the separate test here. The pictures need
    // none, as "large_image" is fixed.
    if (times.fields().length > 0) told.set("timestamps", times);
    return haxe::Json::stringify(told).std();
}

void DiscordClient::changePresence(String details, String state, String smallImageKey, bool startNow,
                                   double duration) {
    const double start = startNow ? Date::now()->getTime() : 0;
    const double end = duration > 0 ? start + duration : duration;
    // Set before showing, so a connection that becomes ready from now on doesn't put the menus
    // over this activity.
    hasShown = true;
    presence().show(activity(details, state, smallImageKey, start, end));
}

// ---- the connection ----

static String connectedID;

static void tell(const char* event, int code, const std::string& message) {
    platform::log(event + std::to_string(code) + " : " + message);
}

void DiscordClient::onReady() { changePresence("In the Menus"); }
void DiscordClient::onError(int code, String message) { tell("Error! ", code, message.std()); }
void DiscordClient::onDisconnected(int code, String message) { tell("Disconnected! ", code, message.std()); }

// The connection tells on its own thread, which has no part in the game's texts.
static void connect(const String& id) {
    connectedID = id;
    // The text is made here, on the caller's thread, and captured as a std::string; the callback
    // then touches no String of the game.
    const auto showMenus = [menus = activity("In the Menus", nullptr, nullptr, 0, 0)] {
        if (!hasShown) presence().show(menus);
    };
    presence().start(id.std(), {.ready = showMenus,
                                .failed = std::bind_front(tell, "Error! "),
                                .disconnected = std::bind_front(tell, "Disconnected! ")});
}

void DiscordClient::initialize() {
    // Further calls do nothing until shutdown() clears the flag.
    if (std::exchange(isInitialized, true)) return;
    connect(defaultID);
    // Without an ID no thread starts; changeClientID() makes up for it once there is one.
    if (!defaultID.isEmpty()) talk = std::jthread(goOnTalking);
}

void DiscordClient::shutdown() {
    // Assigning an empty jthread asks the old one to stop and waits for it, so it is out of
    // process() before the connection stops.
    talk = {};
    presence().stop();
    isInitialized = false;
}

void DiscordClient::changeClientID(String id) {
    if (id.isNull()) id = "";
    if (id == connectedID) return;
    presence().stop();
    connect(id);
    // joinable() tells whether a thread already runs; it serves the new connection too, since both
    // use the same object.
    if (isInitialized && !talk.joinable() && !id.isEmpty()) talk = std::jthread(goOnTalking);
}

void DiscordClient::addLuaCallbacks(Ref<lua::State> lua) {
    static constexpr lua::NamedFunction FUNCTIONS[] = {
        {"changePresence", lua::bind<changePresence>},
        {"changeDiscordClientID", lua::bind<changeClientID>},
    };
    if (!lua) return;
    for (const lua::NamedFunction& function : FUNCTIONS) lua->add(function);
}
