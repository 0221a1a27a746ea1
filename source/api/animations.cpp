/*
 * Lets scripts add animations to sprites, play them and shift the picture for each. The functions
 * that add frames by prefix, index or list find the sprite first, then go through the shared add,
 * which also starts the first animation. Offsets that addOffset stores on a script's own sprite
 * are applied later by playAnim, so they have to be stored before the animation is played. The
 * deprecated functions report themselves, then do their work without those offsets.
 */
#include "api/lookup.h"

// Named animations of sprites, and where each is drawn.

using namespace api;

namespace {

// A sprite without any animation shows its first one at once.
template <class Add> bool add(const Ref<FlxSprite>& sprite, const String& name, Add add) {
    // A name that led to no sprite arrives here as null, so the callers can pass on what they
    // found without a check of their own.
    if (!sprite) return false;
    add(*sprite->animation);
    // Only a sprite that has played nothing yet is started; adding further animations doesn't
    // interrupt the one that runs.
    if (!sprite->animation->curAnim) sprite->animation->play(name, true);
    return true;
}

bool addByPrefix(const Ref<FlxSprite>& sprite, const String& name, const String& prefix,
                 std::optional<int> framerate, std::optional<bool> loop) {
    return add(sprite, name, [&](FlxAnimationController& animations) {
        // Without values from the script an animation runs at 24 frames a second and loops.
        animations.addByPrefix(name, prefix, framerate.value_or(24), loop.value_or(true));
    });
}

bool addByIndices(const Ref<FlxSprite>& sprite, const String& name, const String& prefix,
                  const String& indices, int framerate, bool loop) {
    return add(sprite, name, [&](FlxAnimationController& animations) {
        animations.addByIndices(name, prefix, indicesFrom(indices), "", framerate, loop);
    });
}

void addAnimationByPrefix(String object, String name, String prefix, std::optional<int> framerate,
                          std::optional<bool> loop) {
    addByPrefix(findByName(object), name, prefix, framerate, loop);
}

void addAnimation(String object, String name, Array<int> frames, std::optional<int> framerate,
                  std::optional<bool> loop) {
    add(findByName(object), name, [&](FlxAnimationController& animations) {
        if (!frames.isNull()) animations.add(name, frames, framerate.value_or(24), loop.value_or(true));
    });
}

bool addAnimationByIndices(String object, String name, String prefix, String indices,
                           std::optional<int> framerate) {
    // Takes the way through the public method, which ends in addByIndices above. Looping is fixed
    // by the function's name, so the script can't choose it here.
    return TembraLua::addAnimByIndices(object, name, prefix, indices, framerate.value_or(24), false);
}

bool addAnimationByIndicesLoop(String object, String name, String prefix, String indices,
                               std::optional<int> framerate) {
    return TembraLua::addAnimByIndices(object, name, prefix, indices, framerate.value_or(24), true);
}

bool playAnim(String object, String name, bool forced, bool reverse, int startFrame) {
    // Objects made by scripts win over the game's own of the same name. Which of the two it was
    // matters below: only the game's own are tried as characters, only the scripts' own have
    // animOffsets here.
    const Ref<FlxSprite> made = play()->getLuaObject(object, false);
    const Ref<FlxSprite> sprite = made ? made : findByName(object);
    if (!sprite) return false;
    // The result tells whether the sprite was found, not whether anything played: an unknown
    // animation leaves the sprite as it is and still gives true.
    if (!sprite->animation->getByName(name)) return true;

    // A character plays through its own method instead of the bare animation controller.
    if (const Ref<Character> character = made ? nullptr : cast<Character>(sprite)) {
        character->playAnim(name, forced, reverse, startFrame);
        return true;
    }
    sprite->animation->play(name, forced, reverse, startFrame);
    // Without a stored pair the sprite keeps the offset it had, so a script that shifts one
    // animation should store a pair for the others too, if need be 0, 0.
    if (const Ref<ModchartSprite> own = cast<ModchartSprite>(made); own && own->animOffsets.exists(name)) {
        const Array<double> offset = own->animOffsets[name];
        own->offset.set(offset[0], offset[1]);
    }
    return true;
}

bool addOffset(String object, String animation, double x, double y) {
    // Sprites of scripts are looked up by tag; another name is read as a property of the current
    // screen and must lead to a character, or the result is false.
    if (const Ref<ModchartSprite> made = play()->modchartSprites[object]) {
        made->animOffsets.set(animation, {x, y});
        return true;
    }
    const Ref<Character> character = getProperty(currentScreen(), object).to<Ref<Character>>();
    if (character) character->addOffset(animation, x, y);
    return bool(character);
}

// ---- Deprecated ----

bool objectPlayAnimation(TembraLua& script, String object, String name, bool forced, int startFrame) {
    reportDeprecated(script, "objectPlayAnimation", "playAnim");
    const Ref<FlxSprite> sprite = findByName(object);
    // Plays on the controller directly, so unlike playAnim it applies no stored offset and doesn't
    // go through a character's own method.
    if (sprite) sprite->animation->play(name, forced, false, startFrame);
    return bool(sprite);
}

void luaSpriteMakeGraphic(TembraLua& script, String tag, int width, int height, String color) {
    reportDeprecated(script, "luaSpriteMakeGraphic", "makeGraphic");
    // This function and the luaSprite ones below search only the sprites made by scripts, whereas
    // addAnimationByPrefix and its kin go through findByName. An unknown tag does nothing.
    if (const Ref<ModchartSprite> sprite = play()->modchartSprites[tag])
        sprite->makeGraphic(width, height, colorFromText(color));
}

void luaSpriteAddAnimationByPrefix(TembraLua& script, String tag, String name, String prefix,
                                   std::optional<int> framerate, std::optional<bool> loop) {
    reportDeprecated(script, "luaSpriteAddAnimationByPrefix", "addAnimationByPrefix");
    addByPrefix(play()->modchartSprites[tag], name, prefix, framerate, loop);
}

void luaSpriteAddAnimationByIndices(TembraLua& script, String tag, String name, String prefix, String indices,
                                    std::optional<int> framerate) {
    reportDeprecated(script, "luaSpriteAddAnimationByIndices", "addAnimationByIndices");
    addByIndices(play()->modchartSprites[tag], name, prefix, indices, framerate.value_or(24), false);
}

void luaSpritePlayAnimation(TembraLua& script, String tag, String name, bool forced) {
    reportDeprecated(script, "luaSpritePlayAnimation", "playAnim");
    if (const Ref<ModchartSprite> sprite = play()->modchartSprites[tag])
        sprite->animation->play(name, forced);
}

// The names on the left are what scripts call, so changing one breaks scripts; the functions on
// the right can be renamed freely.
const LuaFunctions functions = {
    {"addAnimationByPrefix", lua::bind<addAnimationByPrefix>},
    {"addAnimation", lua::bind<addAnimation>},
    {"addAnimationByIndices", lua::bind<addAnimationByIndices>},
    {"addAnimationByIndicesLoop", lua::bind<addAnimationByIndicesLoop>},
    {"playAnim", lua::bind<playAnim>},
    {"addOffset", lua::bind<addOffset>},
    {"objectPlayAnimation", lua::bind<objectPlayAnimation>},
    {"luaSpriteMakeGraphic", lua::bind<luaSpriteMakeGraphic>},
    {"luaSpriteAddAnimationByPrefix", lua::bind<luaSpriteAddAnimationByPrefix>},
    {"luaSpriteAddAnimationByIndices", lua::bind<luaSpriteAddAnimationByIndices>},
    {"luaSpritePlayAnimation", lua::bind<luaSpritePlayAnimation>},
};

} // namespace

// Outside the unnamed namespace because it is a member of TembraLua; the two index functions above
// differ only in the loop flag they pass to it.
bool TembraLua::addAnimByIndices(String object, String name, String prefix, String indices, int framerate,
                                 bool loop) {
    return addByIndices(findByName(object), name, prefix, indices, framerate, loop);
}
