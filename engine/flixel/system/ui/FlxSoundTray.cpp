/*
 * Draws the volume as a text and ten bars, holds them in view for a second and then slides them
 * out above the upper edge. show fills in the current values and restarts the countdown; update
 * runs the countdown first and the slide after it. The settings are written to the save both when
 * the tray appears and when it has gone.
 */
#include "flixel/system/ui/FlxSoundTray.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/system/frontEnds/SoundFrontEnd.h"
#include "flixel/util/FlxSave.h"

#include <cmath>

namespace flixel::system::ui {

using openfl::display::Bitmap;
using openfl::display::BitmapData;

static constexpr int HEIGHT = 30;
// Rounds to the nearest ten, which hides the small errors of repeated 0.1 steps: 0.36 gives 40,
// and 0.30000000000000004 gives 30.
static int percent(double volume) { return int(std::floor(volume * 10 + 0.5)) * 10; }

FlxSoundTray::FlxSoundTray() {
    visible = false;
    scaleX = scaleY = scale;
    Ref<Bitmap> background = make<Bitmap>(make<BitmapData>(_width, HEIGHT, true, 0x7F000000));
    screenCenter();
    addChild(background);

    text = make<openfl::text::TextField>();
    text->width = background->width;
    text->height = background->height;
    text->multiline = text->wordWrap = true;
    text->selectable = false;
    text->defaultTextFormat = make<openfl::text::TextFormat>("VCR OSD Mono", 10, 0xFFFFFF, "center");
    addChild(text);
    text->y = 16;

    for (int i = 0; i < 10; ++i) {
        Ref<Bitmap> bar = make<Bitmap>(make<BitmapData>(4, i + 1, false, util::FlxColor::WHITE));
        bar->x = 10 + 6 * i;
        bar->y = 14 - i;
        addChild(bar);
        _bars.push(bar);
    }
    y = -height;
}

double FlxSoundTray::set__defaultScale(double value) {
    // With autoScale off the value is ignored, and the caller gets back the scale that stays in
    // force.
    if (autoScale) {
        scale = value;
        screenCenter();
    }
    return scale;
}

void FlxSoundTray::screenCenter() {
    scaleX = scaleY = scale;
    // Uses the scaled width and takes off the game's own offset: on a stage 1280 wide, with scale
    // 2 and the game at 100, x is (1280 - 160) / 2 - 100 = 460.
    x = (FlxG::stage->stageWidth - _width * scale) * 0.5 - FlxG::game->x;
}

static void saveVolume() {
    if (!FlxG::save || FlxG::save->data.isNull()) return;
    FlxG::save->data.set("mute", FlxG::sound->muted);
    FlxG::save->data.set("volume", FlxG::sound->volume);
    FlxG::save->flush();
}

void FlxSoundTray::show(bool silent) {
    saveVolume(); // already now: the game may end while the tray still shows
    if (!silent) FlxG::sound->load("assets/flixel/sounds/beep.ogg", 1, false, nullptr, true, true);
    _timer = 1;
    y = 0;
    visible = active = true;
    int lit = FlxG::sound->muted ? 0 : percent(FlxG::sound->volume);
    text->text = (volumeText ? volumeText() : "Volume") + ": " + lit + "%";
    // At 30 percent the bars 0, 1 and 2 are lit; muted, none is.
    for (int i = 0; i < _bars.length; ++i) _bars[i]->alpha = i * 10 < lit ? 1 : 0.5;
}

void FlxSoundTray::update(double milliseconds) {
    if (_timer > 0) {
        _timer -= milliseconds / 1000;
        return;
    }
    // Slides by two game heights a second, whatever the frame rate.
    if (y > -height) y -= milliseconds / 1000 * FlxG::height * 2;
    if (y > -height) return;
    visible = active = false;
    saveVolume();
}

} // namespace flixel::system::ui
