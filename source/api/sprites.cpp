/*
 * Lets scripts make, fill, show and remove sprites, which the play state keeps in modchartSprites
 * under their tags. A sprite is created and stored first and gets its picture or frames then or
 * through a later call. It joins a screen in addLuaSprite, whose wasAdded mark keeps it from being
 * put there twice. The table at the end ties the functions to the names that scripts call.
 */
#include "animateatlas/AtlasFrameMaker.h"
#include "api/lookup.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

// Sprites that scripts make, under tags.

using namespace api;

void TembraLua::resetSpriteTag(String tag) { endTagged(play()->modchartSprites, tag); }

// The kind is compared in lower case and without outer blanks, so " Packer " means "packer". A
// kind that is in none of the lists is read as a sparrow atlas.
void TembraLua::loadFrames(Ref<FlxSprite> sprite, String image, String kind) {
    kind = kind.toLowerCase().trim();
    const bool isPacker = kind == "packer" || kind == "packeratlas" || kind == "pac";
    const bool isTexture = kind == "tex" || kind == "texture" || kind == "textureatlas";
    const bool isPlainTexture = kind == "tex_noaa" || kind == "texture_noaa" || kind == "textureatlas_noaa";
    if (isTexture || isPlainTexture) {
        // One that can't be used leaves the sprite as it is.
        if (auto frames = animateatlas::AtlasFrameMaker::construct(image, nullptr, isPlainTexture))
            sprite->frames = frames;
    } else {
        sprite->frames = isPacker ? Paths::getPackerAtlas(image) : Paths::getSparrowAtlas(image);
    }
}

namespace {

// Takes the tag by reference and strips its dots, so "my.sprite" is stored as "mysprite". Later
// lookups use the tag as given and need the form without dots.
Ref<ModchartSprite> makeSprite(String& tag, double x, double y) {
    tag = tag.replace(".", "");
    // The old holder of the tag has to end before set replaces its entry, or no tag would lead to
    // it any more.
    TembraLua::resetSpriteTag(tag);
    Ref<ModchartSprite> sprite = make<ModchartSprite>(x, y);
    play()->modchartSprites.set(tag, sprite);
    return sprite;
}

void makeLuaSprite(String tag, String image, double x, double y) {
    const Ref<ModchartSprite> sprite = makeSprite(tag, x, y);
    if (!image.isEmpty()) sprite->loadGraphic(Paths::image(image));
}

void makeAnimatedLuaSprite(String tag, String image, double x, double y, String kind) {
    TembraLua::loadFrames(makeSprite(tag, x, y), image, kind.isNull() ? "sparrow" : kind);
}

void makeGraphic(String object, int width, int height, String color) {
    if (const Ref<FlxSprite> sprite = findByName(object))
        sprite->makeGraphic(width, height, colorFromText(color));
}

void loadGraphic(String path, String image, int frameWidth, int frameHeight) {
    const Ref<FlxSprite> sprite = findByPath(path);
    // A frame size in either direction makes the picture an animated sheet: 150 and 0 do, while 0
    // and 0 load it as one still image.
    if (sprite && !image.isEmpty())
        sprite->loadGraphic(Paths::image(image), frameWidth || frameHeight, frameWidth, frameHeight);
}

void loadFrames(String path, String image, String kind) {
    const Ref<FlxSprite> sprite = findByPath(path);
    if (sprite && !image.isEmpty()) TembraLua::loadFrames(sprite, image, kind.isNull() ? "sparrow" : kind);
}

// Behind the hindmost of the characters.
int placeBehindCharacters(PlayState& game) {
    // Members are drawn in their order, so what is inserted at the index of a group ends up right
    // behind it.
    const int place = game.members.indexOf(game.gfGroup);
    const int player = game.members.indexOf(game.boyfriendGroup),
              opponent = game.members.indexOf(game.dadGroup);
    return player < place ? player : std::min(place, opponent);
}

void addLuaSprite(String tag, bool front) {
    const Ref<PlayState> game = play();
    const Ref<ModchartSprite> sprite = game->modchartSprites[tag];
    // With optimization on, the sprite stays stored under its tag but never reaches a screen.
    // Unknown tags and sprites already added end here too.
    if (ClientPrefs::optimization || !sprite || sprite->wasAdded) return;

    const Ref<FlxTypedGroup> screen = currentScreen().to<Ref<FlxTypedGroup>>();
    if (front) screen->add(sprite);
    else if (game->isDead)
        screen->insert(screen->members.indexOf(getProperty(screen, "boyfriend").to<Ref<FlxBasic>>()), sprite);
    else game->insert(placeBehindCharacters(*game), sprite);
    sprite->wasAdded = true;
}

void removeLuaSprite(String tag, std::optional<bool> destroy) {
    removeTagged(play()->modchartSprites, tag, destroy.value_or(true));
}

bool luaSpriteExists(String tag) { return play()->modchartSprites.exists(tag); }

const LuaFunctions functions = {
    {"makeLuaSprite", lua::bind<makeLuaSprite>},
    {"makeAnimatedLuaSprite", lua::bind<makeAnimatedLuaSprite>},
    {"makeGraphic", lua::bind<makeGraphic>},
    {"loadGraphic", lua::bind<loadGraphic>},
    {"loadFrames", lua::bind<loadFrames>},
    {"addLuaSprite", lua::bind<addLuaSprite>},
    {"removeLuaSprite", lua::bind<removeLuaSprite>},
    {"luaSpriteExists", lua::bind<luaSpriteExists>},
};

} // namespace
