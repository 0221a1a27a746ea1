/*
 * Runs planned actions against a clock that adds up frame time. timer() keeps the list sorted,
 * update() takes due actions off its front, and end() calls the callbacks before it removes the
 * sprites and, last, the handler itself. An endTime left at 0 ends the scene in the first frame
 * that counts.
 */
#include "play/CutsceneHandler.h"

#include "play/PlayState.h"
#include "settings/Paths.h"

CutsceneHandler::CutsceneHandler() {
    timer(0, Function(this, [this] { begin(); }));
    if (const Ref<PlayState> play = PlayState::get_instance()) play->add(Ref<FlxBasic>(this));
}

void CutsceneHandler::begin() {
    if (!music.isEmpty()) {
        FlxG::sound->playMusic(Paths::music(music), 0, false);
        FlxG::sound->music->fadeIn();
    }
    onStart();
}

void CutsceneHandler::push(Ref<FlxSprite> spr) { objects.push(spr); }

void CutsceneHandler::timer(double time, Function func) {
    timedEvents.push(Array<>{time, func});
    timedEvents.sort([this](const Array<>& a, const Array<>& b) { return sortByTime(a, b); });
}

int CutsceneHandler::sortByTime(Array<> a, Array<> b) const {
    return FlxSort::byValues(FlxSort::ASCENDING, a[0].toFloat(), b[0].toFloat());
}

void CutsceneHandler::update(double elapsed) {
    FlxBasic::update(elapsed);
    // The clock stands still in the first call and whenever another state is on show.
    if (!std::exchange(firstFrame, true) || FlxG::state != PlayState::get_instance()) return;
    cutsceneTime += elapsed;
    Array<Array<>> planned = timedEvents; // what is due still happens when the scene ends here
    // With endTime 5 and the clock going from 4.99 to 5.01, the callbacks run first and an action
    // planned for 5 after them.
    if (cutsceneTime >= endTime) end();
    while (planned.length > 0 && planned[0][0].toFloat() <= cutsceneTime) planned.shift()[1].to<Function>()();
}

// What is planned holds the scene, which holds this.
void CutsceneHandler::destroy() {
    FlxBasic::destroy();
    finishCallback = finishCallback2 = onStart = nullptr;
    objects = {};
    timedEvents = {};
}

void CutsceneHandler::end() {
    finishCallback();
    finishCallback2();
    const auto leave = [](const Ref<FlxBasic>& member) {
        member->kill();
        PlayState::get_instance()->remove(member);
        member->destroy();
    };
    for (const Ref<FlxSprite>& sprite : objects) leave(sprite);
    leave(this);
}
