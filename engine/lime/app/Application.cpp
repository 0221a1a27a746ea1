/*
 * Drives a game in its window: open() prepares window, renderer, sound and a fresh stage, exec()
 * repeats frame() until exit() sets `ended`, and close() lets go of the game while window and
 * sound stay for another open(). A frame delivers events, updates the stage, and draws when a
 * picture is due. This work runs inside guard(), which hands errors to report(). The host's clock
 * counts microseconds; frame times are kept in whole milliseconds.
 */
#include "lime/app/Application.h"

#include "lime/ui/FileDialog.h"
#include "openfl/Lib.h"
#include "openfl/utils/Assets.h"
#include "runtime/saves.h"
#include "runtime/script_call.h"

namespace lime::app {

using platform::EventKind;

Application::Application() {
    current = this;
    openfl::Lib::application = this;
}

void Application::open(const platform::WindowSettings& settings) {
    platform::Host& host = platform::host();
    // `window` is null until the first open(). After that the host's present size counts, and it
    // is resized if the settings differ.
    platform::Size size = window ? host.size() : platform::Size{settings.width, settings.height};
    if (!window) {
        host.openWindow(settings);
        picture = platform::Renderer::create();
        sound.setOutput(host.wantsSoundDevice() ? platform::keepStandardDevice(sound)
                                                : platform::followClock(sound, [] {
                                                      return double(platform::host().now()) / 1e6;
                                                  }));
    } else if (size.width != settings.width || size.height != settings.height) {
        host.resize({settings.width, settings.height});
    }
    // Made anew at every open(), so listeners on the former window and stage are not carried over.
    window = make<ui::Window>();
    stage = make<openfl::display::Stage>();
    stage->addChild(openfl::Lib::current = make<openfl::display::Sprite>());
    // Taken at the end, so that the time spent on opening doesn't count towards the first frame.
    lastFrame = host.now() / 1000;
    ended = false;
}

void Application::exit(int exitCode) {
    // The first call counts: if a handler of onClose calls exit(3), the exit(0) in closeWindow()
    // changes nothing.
    if (ended) return;
    ended = true;
    code = exitCode;
}

void Application::closeWindow() {
    if (program) program->windowCloses();
    window->onClose->dispatch();
    exit(0);
}

void Application::close() {
    if (program) program->end();
    // The listeners go with the old dispatcher. This needs Lib::current, so it comes before that
    // is cleared.
    openfl::Lib::current->loaderInfo->uncaughtErrorEvents = make<openfl::events::EventDispatcher>();
    openfl::Lib::current = nullptr;
    stage = nullptr;
    beforePresent = nullptr;
    mayClose = nullptr;
    saves::closeAll();
    // Comes last, when the references above have been dropped.
    Object::freeUnused();
}

int Application::exec() {
    while (frame()) {
    }
    return code;
}

bool Application::frame() {
    ScriptCall::Frame timed;
    guard([this] { runFrame(); });
    // Also reached when runFrame() failed and a listener took the error.
    saves::writeMarked();
    if (const std::string news = saves::takeNews(); !news.empty())
        guard([&] { window->alert(news, "Saved data"); });
    Object::freeUnused();
    return !ended;
}

void Application::runFrame() {
    platform::Host& host = platform::host();
    while (std::optional<platform::Event> event = host.nextEvent()) {
        // A guard for every event: once a listener has taken the error, the events behind it are
        // still delivered.
        guard([&] { deliver(*event); });
        sound.commit(); // what a key press starts is heard without waiting for the frame
        // After the end, waiting events, the update and the picture are all left out.
        if (ended) return;
    }
    openfl::utils::Assets::deliverLoaded();
    int64_t now = host.now() / 1000;
    // Differences of rounded-down times lose nothing in sum: at 16600, 33200 and 49800
    // microseconds, counted from 0, the steps are 16, 17 and 16, together 49.
    stage->frame(int(now - lastFrame));
    lastFrame = now;
    sound.commit();
    host.lookForInput();

    if (picture && isPictureDue()) show();
    if (program) program->endFrame();
}

bool Application::isPictureDue() const {
    constexpr int64_t SELDOM = 100; // milliseconds
    // Stands before isSeen(), so that whoever reads pictures back gets them from an unseen window
    // too.
    if (beforePresent) return true;
    if (!platform::host().isSeen()) return false;
    // While the program stands still, a picture is due after 100 ms: with the last one at 950, a
    // frame at 1016 draws nothing and one at 1050 does. A lost picture is due at once.
    return !program || !program->standsStill() || isPictureLost || lastFrame - lastPicture >= SELDOM;
}

void Application::show() {
    platform::Host& host = platform::host();
    const platform::Size size = host.size();
    picture->begin(size.width, size.height);
    stage->render(*picture, {}, {});
    picture->end();
    if (beforePresent) beforePresent(*picture);
    host.lookForInput();
    host.present();
    // Both are set behind present(), so an error in render() leaves a lost picture marked as lost.
    lastPicture = lastFrame;
    isPictureLost = false;
}

// Gives the error that is being caught to whoever listens.
static void report(const Error& error) {
    using openfl::events::UncaughtErrorEvent;
    // The Ref keeps the dispatcher alive even if a listener puts another in its place.
    Ref<openfl::events::EventDispatcher> handlers = openfl::Lib::current->loaderInfo->uncaughtErrorEvents;
    // A bare throw passes on the exception being caught, with its own type, so report() has to be
    // called from within a catch block.
    if (!handlers->hasEventListener(UncaughtErrorEvent::UNCAUGHT_ERROR)) throw;
    handlers->dispatchEvent(make<UncaughtErrorEvent>(error));
}

void Application::guard(const std::function<void()>& code) {
    try {
        // The parameter, which hides the exit code of the same name.
        code();
    } catch (const Error& error) {
        ScriptCall::Frame afresh; // whoever deals with the error needs some time too
        // What is thrown in here leaves this guard(); from the one round deliver() it reaches the
        // one round runFrame().
        report(error);
    } catch (const std::exception& error) {
        ScriptCall::Frame afresh;
        report(Error(error.what()));
    }
}

void Application::deliver(const platform::Event& event) {
    // Counted before delivery, so that the program finds the current press already included.
    if (event.kind == EventKind::keyDown || event.kind == EventKind::mouseDown ||
        event.kind == EventKind::gamepadDown)
        ++presses;
    switch (event.kind) {
    case EventKind::close:
        if (!mayClose || mayClose()) closeWindow();
        break;
    case EventKind::uncovered: isPictureLost = true; break;
    case EventKind::resize:
        isPictureLost = true;
        if (program) program->windowResized();
        stage->dispatchEvent(make<openfl::events::Event>("resize"));
        window->onResize->dispatch(event.x, event.y);
        break;
    case EventKind::fileAnswer:
        // A nonzero code means failure whatever the text says; without one, an empty text means
        // cancelled.
        ui::FileDialog::deliver(event.code           ? ui::FileDialog::Outcome::failed
                                : event.text.empty() ? ui::FileDialog::Outcome::cancelled
                                                     : ui::FileDialog::Outcome::chosen,
                                event.text);
        break;
    default:
        if (program) program->deliver(event);
    }
}

} // namespace lime::app
