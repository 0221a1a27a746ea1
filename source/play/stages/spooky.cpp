/*
 * Lets lightning strike a Halloween scene at random. beatHit decides when, and lightningStrikeShit
 * plays the thunder, startles the characters, jolts the cameras and flashes, noting the beat and a
 * random pause for the next decision. The white sheet for the flash is made transparent in build
 * and added by buildForeground.
 */
#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

static constexpr char STRIKE[] = "halloweem bg lightning strike";

static void build(PlayState& play) {
    if (ClientPrefs::lowQuality) {
        play.halloweenBG = addProp(play, {"halloween_bg_low", -200, -100});
    } else {
        play.halloweenBG = addProp(play, {"halloween_bg", -200, -100}, "halloweem bg0");
        play.halloweenBG->animation->addByPrefix(STRIKE, STRIKE, 24, false);
    }
    // Three screens wide and high, starting one screen up and left and not scrolling, the sheet
    // still covers the view when the camera zooms out.
    play.halloweenWhite = make<BGSprite>(nullptr, -FlxG::width, -FlxG::height, 0, 0);
    play.halloweenWhite->makeGraphic(FlxG::width * 3, FlxG::height * 3);
    play.halloweenWhite->alpha = 0;
    play.halloweenWhite->blend = openfl::display::BlendMode::ADD;
    for (const char* thunder : {"thunder_1", "thunder_2"}) play.precacheList.set(thunder, "sound");
}

static void startle(const Ref<Character>& character) {
    if (character && character->animOffsets.exists("scared")) character->playAnim("scared", true);
}

static void shakeView(PlayState& play) {
    if (!ClientPrefs::camZooms) return;
    FlxG::camera->zoom += 0.015;
    play.camHUD->zoom += 0.03;
    if (play.camZooming) return; // the beat eases it back
    FlxTween::tween(FlxG::camera, {{"zoom", play.defaultCamZoom}}, 0.5);
    FlxTween::tween(play.camHUD, {{"zoom", 1}}, 0.5);
}

void PlayState::lightningStrikeShit() {
    if (!halloweenBG) return;
    FlxG::sound->play(Paths::soundRandom("thunder_", 1, 2));
    if (!ClientPrefs::lowQuality) halloweenBG->animation->play(STRIKE);
    lightningStrikeBeat = curBeat;
    lightningOffset = FlxG::random->int_(8, 24);
    startle(boyfriend);
    startle(gf);
    shakeView(*this);
    if (!ClientPrefs::flashing) return;
    halloweenWhite->alpha = 0.4;
    // The light rises from 0.4 to 0.5 within 0.075 seconds, then fades between 0.15 and 0.4
    // seconds. The delay keeps the two tweens from setting alpha at the same time.
    FlxTween::tween(halloweenWhite, {{"alpha", 0.5}}, 0.075);
    FlxTween::tween(halloweenWhite, {{"alpha", 0}}, 0.25, {{"startDelay", 0.15}});
}

static void beatHit(PlayState& play) {
    // After a strike on beat 40 with an offset of 8, beat 49 is the first that can bring another,
    // with a chance of ten percent.
    if (FlxG::random->bool_(10) && play.curBeat > play.lightningStrikeBeat + play.lightningOffset)
        play.lightningStrikeShit();
}

static const BuiltInStage spooky = {
    .name = "spooky",
    .build = build,
    .buildForeground = [](PlayState& play) { play.add(play.halloweenWhite); },
    .beatHit = beatHit,
};
