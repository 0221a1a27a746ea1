#include "settings/PlayerSettings.h"

PlayerSettings::PlayerSettings(int id, Value scheme)
    : id(id), controls(make<Controls>("player"_s + id, scheme)) {}

static void create(Ref<PlayerSettings>& player, int id, KeyboardScheme scheme) {
    if (player) return;
    player = make<PlayerSettings>(id, scheme);
    ++PlayerSettings::numPlayers;
}

void PlayerSettings::init() {
    // Their slots may have gaps: a pad that was unplugged leaves one.
    Array<Ref<flixel::input::gamepad::FlxGamepad>> pads = FlxG::gamepads->getActiveGamepads();
    create(player1, 0, KeyboardScheme::Solo);
    if (pads.length > 0) player1->controls->addDefaultGamepad(pads[0]->id);
    if (pads.length < 2) return;
    create(player2, 1, KeyboardScheme::None);
    player2->controls->addDefaultGamepad(pads[1]->id);
}

void PlayerSettings::reset() {
    player1 = player2 = nullptr;
    numPlayers = 0;
}
