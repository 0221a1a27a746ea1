/*
 * Shows a tick box that changes between two resting poses by way of two moving ones. A new value
 * starts the moving pose, and the end of its animation leads on to the resting one.
 */
#include "widgets/CheckboxThingie.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

static constexpr struct Pose {
    const char *name, *prefix;
    double offsetX, offsetY; // the drawings differ in size
} POSES[] = {
    {"unchecked", "checkbox0", 0, 2},
    {"unchecking", "checkbox anim reverse", 25, 28},
    {"checking", "checkbox anim0", 34, 25},
    {"checked", "checkbox finish", 3, 12},
};

CheckboxThingie::CheckboxThingie(double x, double y, bool checked) : FlxSprite(x, y), daValue_(checked) {
    frames = Paths::getSparrowAtlas("checkboxanim");
    for (const Pose& pose : POSES) animation->addByPrefix(pose.name, pose.prefix, 24, false);
    antialiasing = ClientPrefs::globalAntialiasing;
    setGraphicSize(int(width * 0.9));
    updateHitbox();
    // Comes after updateHitbox, which would overwrite the pose's offset.
    pose(checked ? "checked" : "unchecked");
    animation->finishCallback = [this](const String& name) { animationFinished(name); };
}

void CheckboxThingie::pose(const String& name) {
    animation->play(name, true);
    for (const Pose& pose : POSES)
        if (name == pose.name) offset.set(pose.offsetX, pose.offsetY);
}

bool CheckboxThingie::set_daValue(bool value) {
    const String playing = animation->name;
    // A box that is already ticked or on its way there doesn't start again; turned back halfway,
    // it changes to the opposite animation at once.
    if (value && playing != "checked" && playing != "checking") pose("checking");
    if (!value && playing != "unchecked" && playing != "unchecking") pose("unchecking");
    return daValue_ = value;
}

void CheckboxThingie::animationFinished(String name) {
    // The resting poses match neither name, so the chain ends with them.
    if (name == "checking") pose("checked");
    if (name == "unchecking") pose("unchecked");
}

void CheckboxThingie::update(double elapsed) {
    if (sprTracker) {
        // Set before the sprite's own update, so the box doesn't trail its row by a frame.
        setPosition(sprTracker->x - 130 + offsetX, sprTracker->y + 30 + offsetY);
        if (copyAlpha) alpha = sprTracker->alpha;
    }
    FlxSprite::update(elapsed);
}

void CheckboxThingie::destroy() {
    sprTracker = nullptr;
    FlxSprite::destroy();
}
