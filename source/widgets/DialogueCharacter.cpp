/*
 * Loads a portrait's description and sheet, puts it in its place and switches its face between
 * talking and resting. takePlace needs the picture that build has loaded, because it starts from
 * the frame's width. For a line, playAnim picks the expression, setPace alters the animation then
 * playing, and follow repeats the talking or ends it.
 */
#include "widgets/DialogueCharacter.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "widgets/DialogueBoxVexil.h"

DialogueCharacter::DialogueCharacter(double x, double y, String character)
    : FlxSprite(x, y), curCharacter(character.isNull() ? DEFAULT_CHARACTER : character) {
    reloadCharacterJson(curCharacter);
    build();
}

// ---- the picture ----

static String fileOf(const String& character) {
    return findContent("images/dialogue/" + character + ".json");
}

void DialogueCharacter::reloadCharacterJson(String character) {
    const String file = fileOf(character);
    // A missing file and one that yields no record both lead to the default portrait; an empty
    // record is the last resort. curCharacter isn't touched.
    Record read = file.isNull() ? nullptr : readRecord(file);
    if (read.isNull()) read = readRecord(fileOf(DEFAULT_CHARACTER));
    jsonFile = PortraitDefinition{read.isNull() ? Record() : read};
}

void DialogueCharacter::build() {
    frames = Paths::getSparrowAtlas("dialogue/" + jsonFile.image);
    antialiasing = ClientPrefs::globalAntialiasing && !jsonFile.no_antialiasing;
    reloadAnimations();
}

void DialogueCharacter::reloadAnimations() {
    constexpr double RATE = 24;
    dialogueAnimations.clear();
    for (const PortraitAnimation& expression : jsonFile.animations) {
        if (expression.isNull()) continue;
        const String name = expression.anim;
        // isGhost is read here, so a change to it needs the animations built again. A looping
        // animation never finishes, and follow leaves it alone.
        animation->addByPrefix(name, expression.loop_name, RATE, isGhost);
        animation->addByPrefix(name + IDLE_SUFFIX, expression.idle_name, RATE);
        dialogueAnimations.set(name, expression);
    }
}

void DialogueCharacter::takePlace() {
    // A scale of 0 asks for a width of 0, which setGraphicSize ignores; this reset then gives the
    // sheet's own size. updateHitbox must precede the sums below, which use the new width.
    scale.set(1, 1);
    setGraphicSize(wholeNumber(frameWidth * DEFAULT_SCALE * jsonFile.scale));
    updateHitbox();
    double left = DialogueBoxVexil::LEFT_CHAR_X;
    // In a view 1280 wide, a portrait 400 wide stands at 1280 - 400 - 100 = 780 on the right, at
    // 440 in the center.
    if (isAt("right")) left = FlxG::width - width + DialogueBoxVexil::RIGHT_CHAR_X;
    if (isAt("center")) left = (FlxG::width - width) / 2;
    const Array<double> shift = pairOf(jsonFile["position"]);
    setPosition(left + shift[0], DialogueBoxVexil::top() + DialogueBoxVexil::DEFAULT_CHAR_Y + shift[1]);
}

// ---- the face ----

void DialogueCharacter::playAnim(String animName, bool playIdle) {
    if (!dialogueAnimations.exists(animName) && dialogueAnimations.size() > 0)
        animName = FlxG::random->getObject(Array<>(dialogueAnimations.keys())).toText();
    const PortraitAnimation expression = dialogueAnimations[animName];
    if (expression.isNull()) {
        offset.set(0, 0);
        return trace("Offsets not found! Dialogue character is badly formatted, anim: " + animName + ", " +
                     (playIdle ? "idle anim" : "loop anim"));
    }
    const String talking = expression.loop_name;
    if (talking.isEmpty() || talking == expression.idle_name) playIdle = true;
    animation->play(playIdle ? animName + IDLE_SUFFIX : animName);
    const Array<double> shift = pairOf(expression[playIdle ? "idle_offsets" : "loop_offsets"]);
    offset.set(shift[0], shift[1]);
}

bool DialogueCharacter::animationIsLoop() const {
    return animation_ && animation_->curAnim && !animation_->name.endsWith(IDLE_SUFFIX.view());
}

void DialogueCharacter::setPace(double speed) {
    constexpr double USUAL_SPEED = 0.05, USUAL_RATE = 24, SLOWEST = 12, FASTEST = 48;
    // 0.175 gives 24 - 0.125 * 96 = 12 frames a second and -0.2 gives 48, the two limits.
    if (Ref<FlxAnimation> shown = animation->curAnim)
        shown->frameRate = std::clamp(USUAL_RATE - (speed - USUAL_SPEED) * 96, SLOWEST, FASTEST);
}

void DialogueCharacter::follow(const TypedAlphabet& text) {
    const Ref<FlxAnimation> shown = animation->curAnim;
    // The change to rest waits for the last frame, also when the text ends earlier.
    if (!shown || !shown->finished) return;
    if (!text.finishedText) shown->restart();
    else if (animationIsLoop()) playAnim(shown->name, true);
}
