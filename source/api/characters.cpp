/*
 * Lets scripts move the singers, make them dance or play an animation, and announce characters for
 * later use. Names are compared in lower case, and one that is not recognised means the boyfriend
 * or the player's side. Positions belong to the groups, while dancing and animations go to the
 * character itself.
 */
#include "api/lookup.h"

// The three who sing.

using namespace api;

namespace {

bool isGirlfriend(const String& name) { return name == "gf" || name == "girlfriend"; }

Ref<FlxSpriteGroup> groupOf(String name) {
    name = name.toLowerCase();
    return name == "dad" || name == "opponent" ? play()->dadGroup
           : isGirlfriend(name)                ? play()->gfGroup
                                               : play()->boyfriendGroup;
}

Ref<Character> characterOf(String name) { // null without a girlfriend
    name = name.toLowerCase();
    // The explicit Ref<Character> gives the branches of the conditional one common type.
    return name == "dad" ? play()->dad : isGirlfriend(name) ? play()->gf : Ref<Character>(play()->boyfriend);
}

double getCharacterX(String name) { return groupOf(name)->x; }
double getCharacterY(String name) { return groupOf(name)->y; }
// Moving a group carries along the sprites in it.
void setCharacterX(String name, double value) { groupOf(name)->x = value; }
void setCharacterY(String name, double value) { groupOf(name)->y = value; }

void characterDance(String name) {
    if (const Ref<Character> character = characterOf(name)) character->dance();
}

void characterPlayAnim(TembraLua& script, String name, String animation, bool forced) {
    reportDeprecated(script, "characterPlayAnim", "playAnim");
    const Ref<Character> character = characterOf(name);
    // The test is on the offsets, so an animation that has none stored is skipped without a
    // message.
    if (character && character->animOffsets.exists(animation)) character->playAnim(animation, forced);
}

void addCharacterToList(String name, String side) {
    // The order counts: these are handed on as the numbers 0, 1 and 2.
    enum { Player, Opponent, Girlfriend };
    side = side.toLowerCase();
    play()->addCharacterToList(name, side == "dad" ? Opponent : isGirlfriend(side) ? Girlfriend : Player);
}

const LuaFunctions functions = {
    {"getCharacterX", lua::bind<getCharacterX>},
    {"getCharacterY", lua::bind<getCharacterY>},
    {"setCharacterX", lua::bind<setCharacterX>},
    {"setCharacterY", lua::bind<setCharacterY>},
    {"characterDance", lua::bind<characterDance>},
    {"characterPlayAnim", lua::bind<characterPlayAnim>},
    {"addCharacterToList", lua::bind<addCharacterToList>},
};

} // namespace
