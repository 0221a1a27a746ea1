#include "settings/PlayerSettings.h"

PlayerSettings::PlayerSettings(int id, Value scheme)
    : id(id), controls(make<Controls>("player"_s + id, scheme)) {}

static void create(Ref<PlayerSettings>& player, int id, KeyboardScheme scheme) {
    if (player) return;
    player = make<PlayerSettings>(id, scheme);
    ++PlayerSettings::numPlayers;
}

static void give(const PlayerSettings& player, int pad) {
    Controls& controls = *player.controls;
    for (const int other : controls.gamepadsAdded.copy())
        if (other != pad) controls.removeGamepad(other);
    if (!controls.gamepadsAdded.contains(pad)) controls.addDefaultGamepad(pad);
}

static void shareGamepads() {
    // Their slots may have gaps: a pad that was unplugged leaves one.
    const Array<Ref<flixel::input::gamepad::FlxGamepad>> pads = FlxG::gamepads->getActiveGamepads();
    if (!PlayerSettings::player1 || pads.length == 0) return;
    give(*PlayerSettings::player1, pads[0]->id);
    if (pads.length < 2) return;
    create(PlayerSettings::player2, 1, KeyboardScheme::None);
    give(*PlayerSettings::player2, pads[1]->id);
}

// Pads come at any time: even those that were plugged in before are only announced once the game runs.
void PlayerSettings::init() {
    create(player1, 0, KeyboardScheme::Solo);
    shareGamepads();
    FlxG::gamepads->deviceConnected->add(shareGamepads);
    FlxG::gamepads->deviceDisconnected->add(shareGamepads);
}

Ref<Controls> PlayerSettings::firstControls() {
    if (!player1) {
        create(player1, 0, KeyboardScheme::Solo);
        shareGamepads();
    }
    return player1->controls;
}

void PlayerSettings::reset() {
    player1 = player2 = nullptr;
    numPlayers = 0;
}
