/*
 * Keeps a sprite's animations by name and puts the frame of the playing one on the sprite. Adding
 * stores only a description; animationOf() builds the animation when it is first asked for. play()
 * makes one current, update() drives it, and it calls back into show(), which sets frameIndex and
 * so the sprite's frame. Animations hold a plain pointer to this controller, so it has to be
 * cleared when they leave the list and are no longer current.
 */
#include "flixel/animation/FlxAnimationController.h"

#include "flixel/FlxSprite.h"
#include "platform/log.h"

#include <algorithm>

namespace flixel::animation {

using graphics::frames::FlxFrame;
using graphics::frames::FlxFramesCollection;

FlxAnimationController::FlxAnimationController(FlxSprite* sprite) : sprite(sprite) {}

FlxAnimationController::~FlxAnimationController() {
    // Others may still hold an animation after the controller is gone, so the pointers back are
    // cleared. This call comes first for one that was replaced while it played, which the loop
    // over the list wouldn't meet.
    setCurrent(nullptr);
    for (Entry& entry : entries)
        if (entry.made) entry.made->parent = nullptr;
}

void FlxAnimationController::setCurrent(const Ref<FlxAnimation>& next) {
    // One that was replaced under its name while it played leaves now.
    if (const Entry* entry = current ? find(current->name) : nullptr;
        current && (!entry || entry->made != current))
        current->parent = nullptr;
    current = next;
}

FlxFramesCollection* FlxAnimationController::sheet() const {
    return sprite ? sprite->frames_.get() : nullptr;
}
int FlxAnimationController::get_numFrames() const { return sheet() ? sheet()->numFrames : 0; }

// ---- adding ----

void FlxAnimationController::put(Entry entry) {
    if (entry.frames.length == 0) return;
    // A known name keeps its place in the list. Its new entry has nothing made yet, so the next
    // lookup builds a new animation.
    Entry* old = find(entry.name);
    if (!old) {
        entries.push_back(std::move(entry));
        return;
    }
    // The one that plays goes on as it is until the name is played again.
    if (old->made && old->made != current) old->made->parent = nullptr;
    *old = std::move(entry);
}

void FlxAnimationController::add(String name, Array<int> frames, double frameRate, bool looped, bool flipX,
                                 bool flipY) {
    if (frames.isNull()) return;
    int count = numFrames;
    // With 4 frames in the sheet, {0, 3, 4, -1} becomes {0, 3}. Without a sheet the count is 0,
    // nothing passes, and put() ignores the empty row.
    frames = frames.filter([count](int frame) { return frame >= 0 && frame < count; });
    put({name, frames, frameRate, looped, flipX, flipY, nullptr});
}

void FlxAnimationController::addByPrefix(String name, String prefix, double frameRate, bool looped,
                                         bool flipX, bool flipY) {
    if (sheet()) put({name, sheet()->findByPrefix(prefix), frameRate, looped, flipX, flipY, nullptr});
}

void FlxAnimationController::addByIndices(String name, String prefix, Array<int> indices, String postfix,
                                          double frameRate, bool looped, bool flipX, bool flipY) {
    if (!sheet() || prefix.isNull() || indices.isNull()) return;
    Array<int> frames = sheet()->findByIndices(prefix, indices, postfix.isNull() ? "" : postfix);
    put({name, frames, frameRate, looped, flipX, flipY, nullptr});
}

void FlxAnimationController::addByNames(String name, Array<String> frameNames, double frameRate, bool looped,
                                        bool flipX, bool flipY) {
    if (!sheet() || frameNames.isNull()) return;
    Array<int> frames;
    // A name that isn't in the sheet is skipped. The order of the names is kept, and one given
    // twice is shown twice.
    for (const String& frame : frameNames)
        if (int index = sheet()->getIndexByName(frame); index >= 0) frames.push(index);
    put({name, frames, frameRate, looped, flipX, flipY, nullptr});
}

void FlxAnimationController::findByPrefix(Array<Ref<FlxFrame>> list, String prefix) {
    if (!sheet() || list.isNull()) return;
    for (int index : sheet()->findByPrefix(prefix)) list.push(sheet()->frames[index]);
}

// ---- the list ----

const FlxAnimationController::Entry* FlxAnimationController::find(const String& name) const {
    for (const Entry& entry : entries)
        if (entry.name == name) return &entry;
    return nullptr;
}

Ref<FlxAnimation> FlxAnimationController::animationOf(Entry& entry) {
    // The result is stored in the entry, so later requests get the same object.
    if (!entry.made)
        entry.made = make<FlxAnimation>(this, entry.name, entry.frames, entry.frameRate, entry.looped,
                                        entry.flipX, entry.flipY);
    return entry.made;
}

Ref<FlxAnimation> FlxAnimationController::getByName(String name) {
    Entry* entry = find(name);
    return entry ? animationOf(*entry) : nullptr;
}

bool FlxAnimationController::exists(String name) const { return find(name); }

Array<String> FlxAnimationController::getNameList() const {
    Array<String> names;
    for (const Entry& entry : entries) names.push(entry.name);
    return names;
}

Array<Ref<FlxAnimation>> FlxAnimationController::getAnimationList() {
    Array<Ref<FlxAnimation>> list;
    for (Entry& entry : entries) list.push(animationOf(entry));
    return list;
}

void FlxAnimationController::remove(String name) {
    Entry* entry = find(name);
    if (!entry) return;
    // This reference outlives the entry, which erase() destroys; `entry` must not be used after
    // that.
    Ref<FlxAnimation> animation = entry->made;
    entries.erase(entries.begin() + (entry - entries.data()));
    if (!animation) return;
    if (current == animation) setCurrent(nullptr);
    animation->destroy();
}

void FlxAnimationController::rename(String oldName, String newName) {
    if (newName.isNull() || oldName == newName || !exists(oldName)) return;
    // Whatever holds the new name goes first, so names stay unique. Erasing shifts the vector, so
    // the old name is looked up only afterwards.
    remove(newName);
    Entry* entry = find(oldName);
    entry->name = newName;
    if (entry->made) entry->made->name = newName;
}

void FlxAnimationController::destroyAnimations() {
    std::vector<Entry> before = std::move(entries);
    entries.clear();
    for (Entry& entry : before)
        if (entry.made) entry.made->destroy();
    // This reaches one that was replaced while it played and is no longer in the list. For any
    // other a second destroy() changes nothing.
    if (current) current->destroy();
    current = nullptr;
    shownFrame = 0;
}

void FlxAnimationController::destroy() {
    destroyAnimations();
    callback = finishCallback = nullptr;
    // Without a sprite sheet() gives null, so later adds and frame changes have no effect.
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
    // After a replacement under the same name, `next` is the new object and counts as a change.
    bool changes = current != next;
    if (changes && current) current->stop();
    setCurrent(next);
    // setCurrent() has to come before this, because set_curFrame() shows nothing for an animation
    // that isn't current. A change is forced because a newly made animation is neither finished
    // nor reversed: without force, playing it forwards would only unpause it and leave the old
    // picture.
    next->play(force || changes, reversed, frame);
}

void FlxAnimationController::update(double elapsed) {
    // The local reference keeps the animation alive while its callbacks run, as they may remove it
    // or play another.
    if (Ref<FlxAnimation> playing = current) playing->update(elapsed);
}

void FlxAnimationController::show(const FlxAnimation& animation) {
    // This goes through the setter, so the sprite's frame and shownFrame are already new when the
    // callback is called.
    frameIndex = animation.sequence[animation.currentFrame];
    callback(animation.name, animation.currentFrame, shownFrame);
}

void FlxAnimationController::reportEnd(const String& name) {
    // A finish callback may call finish() itself. That inner end isn't reported, or the callback
    // would call itself without end.
    if (reportingEnd) return;
    reportingEnd = true;
    // Clears the flag on the way out, also when the callback throws.
    struct Done {
        bool& flag;
        ~Done() { flag = false; }
    } done{reportingEnd};
    finishCallback(name);
}

int FlxAnimationController::set_frameIndex(int frame) {
    int count = numFrames;
    // A count above 0 also proves that the sprite and its sheet exist, so neither is checked
    // below.
    if (count == 0) return frame;
    // In a sheet of 10 frames, 12 shows frame 9 and -1 shows frame 0.
    shownFrame = std::clamp(frame, 0, count - 1);
    sprite->frame = sheet()->frames[shownFrame];
    return frame;
}

String FlxAnimationController::get_frameName() const {
    return sprite && sprite->frame_ ? sprite->frame_->name : String();
}

String FlxAnimationController::set_frameName(String name) {
    int index = sheet() ? sheet()->getIndexByName(name) : -1;
    if (index < 0) return name;
    // The animation has to go, or its next step would replace the frame chosen here. stop()
    // doesn't call the finish callback.
    stop();
    setCurrent(nullptr);
    frameIndex = index;
    return name;
}

Ref<FlxAnimation> FlxAnimationController::set_curAnim(Ref<FlxAnimation> animation) {
    // Goes by name: what starts is this controller's own animation of that name, even if the given
    // object is a different one. Null stops the current animation.
    play(animation ? animation->name : String(), true);
    return animation;
}

String FlxAnimationController::set_name(String name) {
    // Not forced, so writing the name of an animation that is running forwards doesn't restart it.
    play(name);
    return name;
}

bool FlxAnimationController::get_paused() const { return current && current->paused; }
bool FlxAnimationController::set_paused(bool value) {
    if (current) current->paused = value;
    return value;
}
// Having no animation counts as finished, while get_paused() gives false for it.
bool FlxAnimationController::get_finished() const { return !current || current->finished; }
bool FlxAnimationController::set_finished(bool value) {
    // Writing false doesn't take an end back.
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
    // Setting the frame runs the callback, which may drop `current`; hence the local reference
    // here, in finish() and in reverse(). The methods above only set flags and need none.
    if (Ref<FlxAnimation> animation = current) animation->reset();
}
void FlxAnimationController::finish() {
    if (Ref<FlxAnimation> animation = current) animation->finish();
}
void FlxAnimationController::reverse() {
    if (Ref<FlxAnimation> animation = current) animation->reverse();
}

} // namespace flixel::animation
