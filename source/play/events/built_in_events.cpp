/*
 * Describes the events the game handles itself: name, text for the chart editor and the functions
 * behind them. eventPushed() calls the preparing function of an entry that has one, and
 * triggerEventNote() calls the main action, provided that the check for stage props, where there
 * is one, succeeds. Names are compared exactly with those in charts, so renaming an entry cuts off
 * the charts that use it. Only "Kill Henchmen" has a lead: at 280 ms, one charted at 5000 happens
 * at 4720, unless a script answers with another lead.
 */
#include "play/events/actions.h"

// In the order of the chart editor's list.
static const BuiltInEvent EVENTS[] = {
    {"Dadbattle Spotlight", "Used in Dad Battle,\nValue 1: 0/1 = ON/OFF,\n2 = Target Dad\n3 = Target BF",
     moveSpotlight, buildSpotlight, [](const PlayState& play) { return bool(play.dadbattleLight); }},
    {"Hey!",
     "Plays the \"Hey!\" animation from Bopeebo,\nValue 1: BF = Only Boyfriend, GF = Only Girlfriend,\n"
     "Something else = Both.\nValue 2: Custom animation duration,\nleave it blank for 0.6s",
     cheer},
    {"Set GF Speed",
     "Sets GF head bopping speed,\nValue 1: 1 = Normal speed,\n2 = 1/2 speed, 4 = 1/4 speed etc.\n"
     "Used on Fresh during the beatbox parts.\n\nWarning: Value must be integer!",
     setGirlfriendSpeed},
    {"Philly Glow",
     "Exclusive to Week 3\nValue 1: 0/1/2 = OFF/ON/Reset Gradient\n \n"
     "No, i won't add it to other weeks.",
     changeGlow, buildGlow, [](const PlayState& play) { return bool(play.phillyGlowGradient); }},
    {"Kill Henchmen", "For Mom's songs, don't use this please, i love them :(", sweepDancers, nullptr,
     [](const PlayState& play) { return bool(play.grpLimoDancers); }, 280},
    {"Add Camera Zoom",
     "Used on MILF on that one \"hard\" part\nValue 1: Camera zoom add (Default: 0.015)\n"
     "Value 2: UI zoom add (Default: 0.03)\nLeave the values blank if you want to use Default.",
     bumpZoom},
    {"BG Freaks Expression", "Should be used only in \"school\" Stage!", changeFreaks, nullptr,
     [](const PlayState& play) { return bool(play.bgGirls); }},
    {"Trigger BG Ghouls", "Should be used only in \"schoolEvil\" Stage!", showGhouls, nullptr,
     [](const PlayState& play) { return bool(play.bgGhouls); }},
    {"Play Animation",
     "Plays an animation on a Character,\nonce the animation is completed,\n"
     "the animation changes to Idle\n\nValue 1: Animation to play.\n"
     "Value 2: Character (Dad, BF, GF)",
     playAnimation},
    {"Camera Follow Pos",
     "Value 1: X\nValue 2: Y\n\nThe camera won't change the follow point\n"
     "after using this, for getting it back\nto normal, leave both values blank.",
     holdCamera},
    {"Alt Idle Animation",
     "Sets a specified suffix after the idle animation name.\n"
     "You can use this to trigger 'idle-alt' if you set\nValue 2 to -alt\n\n"
     "Value 1: Character to set (Dad, BF or GF)\n"
     "Value 2: New suffix (Leave it blank to disable)",
     setIdleSuffix},
    {"Screen Shake",
     "Value 1: Camera shake\nValue 2: HUD shake\n\n"
     "Every value works as the following example: \"1, 0.05\".\n"
     "The first number (1) is the duration.\nThe second number (0.05) is the intensity.",
     shakeScreen},
    {"Change Character", "Value 1: Character to change (Dad, BF, GF)\nValue 2: New character's name",
     changeCharacter, loadCharacter},
    {"Change Scroll Speed",
     "Value 1: Scroll Speed Multiplier (1 is default)\n"
     "Value 2: Time it takes to change fully in seconds.",
     changeScrollSpeed},
    {"Set Property", "Value 1: Variable name\nValue 2: New value", setPropertyFromText},
};

// The span points into the static table, not at a copy, so the entries that findBuiltIn() returns
// stay valid as long as the program runs. An entry that stops early gets the defaults of
// BuiltInEvent: nothing to prepare, no props required and a lead of 0.
std::span<const BuiltInEvent> builtInEvents() { return EVENTS; }
