#include "flixel/animation/FlxAnimationController.h"

#include "flixel/FlxSprite.h"
#include "platform/log.h"

#include <algorithm>

namespace flixel::animation {

using graphics::frames::FlxFrame;
using graphics::frames::FlxFramesCollection;

FlxAnimationController::FlxAnimationController(FlxSprite* sprite) : sprite(sprite) {}

FlxAnimationController::~FlxAnimationController() {
    setCurrent(nullptr);
    for (const String& name : animations.keys()) animations.get(name)->parent = nullptr;
}

void FlxAnimationController::setCurrent(const Ref<FlxAnimation>& next) {
    // One that was replaced under its name while it played leaves now.
    if (current && getByName(current->name) != current) current->parent = nullptr;
    current = next;
}

FlxFramesCollection* FlxAnimationController::sheet() const { return sprite ? sprite->frames_.get() : nullptr; }
int FlxAnimationController::get_numFrames() const { return sheet() ? sheet()->numFrames : 0; }

// ---- adding ----

void FlxAnimationController::put(const String& name, const Array<int>& frames, double frameRate, bool looped, bool flipX,
                                 bool flipY) {
    if (frames.length == 0) return;
    if (Ref<FlxAnimation> old = getByName(name); old && old != current) old->parent = nullptr;
    // The one that plays goes on as it is until the name is played again.
    animations.set(name, make<FlxAnimation>(this, name, frames, frameRate, looped, flipX, flipY));
}

void FlxAnimationController::add(String name, Array<int> frames, double frameRate, bool looped, bool flipX, bool flipY) {
    if (frames.isNull()) return;
    int count = numFrames;
    put(name, frames.filter([count](int frame) { return frame >= 0 && frame < count; }), frameRate, looped, flipX, flipY);
}

void FlxAnimationController::addByPrefix(String name, String prefix, double frameRate, bool looped, bool flipX, bool flipY) {
    if (sheet()) put(name, sheet()->findByPrefix(prefix).copy(), frameRate, looped, flipX, flipY);
}

void FlxAnimationController::addByIndices(String name, String prefix, Array<int> indices, String postfix, double frameRate,
                                          bool looped, bool flipX, bool flipY) {
    if (!sheet() || prefix.isNull() || indices.isNull()) return;
    put(name, sheet()->findByIndices(prefix, indices, postfix.isNull() ? "" : postfix), frameRate, looped, flipX, flipY);
}

void FlxAnimationController::addByNames(String name, Array<String> frameNames, double frameRate, bool looped, bool flipX,
                                        bool flipY) {
    if (!sheet() || frameNames.isNull()) return;
    Array<int> frames;
    for (const String& frame : frameNames)
        if (int index = sheet()->getIndexByName(frame); index >= 0) frames.push(index);
    put(name, frames, frameRate, looped, flipX, flipY);
}

void FlxAnimationController::findByPrefix(Array<Ref<FlxFrame>> list, String prefix) {
    if (!sheet() || list.isNull()) return;
    for (int index : sheet()->findByPrefix(prefix)) list.push(sheet()->frames[index]);
}

// ---- the list ----

Ref<FlxAnimation> FlxAnimationController::getByName(String name) const { return name.isNull() ? nullptr : animations.get(name); }
bool FlxAnimationController::exists(String name) const { return bool(getByName(name)); }
Array<String> FlxAnimationController::getNameList() const { return animations.keys(); }

Array<Ref<FlxAnimation>> FlxAnimationController::getAnimationList() const {
    Array<Ref<FlxAnimation>> list;
    for (const String& name : animations.keys()) list.push(animations.get(name));
    return list;
}

void FlxAnimationController::remove(String name) {
    Ref<FlxAnimation> animation = getByName(name);
    if (!animation) return;
    animations.remove(name);
    if (current == animation) setCurrent(nullptr);
    animation->destroy();
}

void FlxAnimationController::rename(String oldName, String newName) {
    Ref<FlxAnimation> animation = getByName(oldName);
    if (!animation || newName.isNull()) return;
    animations.remove(oldName);
    animation->name = newName;
    animations.set(newName, animation);
}

void FlxAnimationController::destroyAnimations() {
    for (const String& name : animations.keys()) animations.get(name)->destroy();
    animations.clear();
    if (current) current->destroy();
    current = nullptr;
    shownFrame = 0;
}

void FlxAnimationController::destroy() {
    destroyAnimations();
    callback = finishCallback = nullptr;
    sprite = nullptr;
}

// ---- playing ----

void FlxAnimationController::play(String name, bool force, bool reversed, int frame) {
    if (name.isNull()) {
        stop();
        setCurrent(nullptr);
        return;
    }
    Ref<FlxAnimation> next = getByName(name);
    if (!next) {
        if (sheet()) platform::log("No animation called \"" + name.std() + "\"");
        return;
    }
    bool changes = current != next;
    if (changes && current) current->stop();
    setCurrent(next);
    next->play(force || changes, reversed, frame);
}

void FlxAnimationController::update(double elapsed) {
    if (Ref<FlxAnimation> playing = current) playing->update(elapsed);
}

void FlxAnimationController::show(const FlxAnimation& animation) {
    frameIndex = animation.frames[animation.currentFrame];
    callback(animation.name, animation.currentFrame, shownFrame);
}

void FlxAnimationController::reportEnd(const String& name) {
    if (reportingEnd) return;
    reportingEnd = true;
    struct Done {
        bool& flag;
        ~Done() { flag = false; }
    } done{reportingEnd};
    finishCallback(name);
}

int FlxAnimationController::set_frameIndex(int frame) {
    int count = numFrames;
    if (count == 0) return frame;
    shownFrame = std::clamp(frame, 0, count - 1);
    sprite->frame = sheet()->frames[shownFrame];
    return frame;
}

String FlxAnimationController::get_frameName() const { return sprite && sprite->frame_ ? sprite->frame_->name : String(); }

String FlxAnimationController::set_frameName(String name) {
    int index = sheet() ? sheet()->getIndexByName(name) : -1;
    if (index < 0) return name;
    stop();
    setCurrent(nullptr);
    frameIndex = index;
    return name;
}

Ref<FlxAnimation> FlxAnimationController::set_curAnim(Ref<FlxAnimation> animation) {
    play(animation ? animation->name : String(), true);
    return animation;
}

String FlxAnimationController::set_name(String name) {
    play(name);
    return name;
}

bool FlxAnimationController::get_paused() const { return current && current->paused; }
bool FlxAnimationController::set_paused(bool value) {
    if (current) current->paused = value;
    return value;
}
bool FlxAnimationController::get_finished() const { return !current || current->finished; }
bool FlxAnimationController::set_finished(bool value) {
    if (value) finish();
    return value;
}

void FlxAnimationController::pause() {
    if (current) current->pause();
}
void FlxAnimationController::resume() {
    if (current) current->resume();
}
void FlxAnimationController::stop() {
    if (current) current->stop();
}
void FlxAnimationController::reset() {
    if (Ref<FlxAnimation> animation = current) animation->reset();
}
void FlxAnimationController::finish() {
    if (Ref<FlxAnimation> animation = current) animation->finish();
}
void FlxAnimationController::reverse() {
    if (Ref<FlxAnimation> animation = current) animation->reverse();
}

} // namespace flixel::animation
