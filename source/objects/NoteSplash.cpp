/*
 * Plays a short burst in the colour of a lane. Setup places the sprite, loads a sheet only when it
 * differs from the one in textureLoaded, tints it and starts one of two variants at random; update
 * kills the sprite once that animation has finished. Sheet and animations outlive a burst, so the
 * same sprite can be set up again cheaply.
 */
#include "objects/NoteSplash.h"

#include "objects/Note.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"

static String usualSkin() {
    const String ofChart = PlaySession::SONG.isNull() ? String() : PlaySession::SONG.splashSkin;
    return ofChart.isEmpty() ? "noteSplashes" : ofChart;
}

NoteSplash::NoteSplash(double x, double y, int note) : FlxSprite(x, y) {
    shader = colorSwap->shader;
    setupNoteSplash(x, y, note);
    antialiasing = ClientPrefs::globalAntialiasing;
}

void NoteSplash::setupNoteSplash(double x, double y, int note, String texture, double hue, double saturation,
                                 double brightness) {
    setPosition(x - Note::swagWidth * 0.95, y - Note::swagWidth);
    alpha = 0.6;
    if (texture.isEmpty()) texture = usualSkin();
    if (!(texture == textureLoaded)) loadAnims(texture);
    colorSwap->set(hue, saturation, brightness);
    offset.set(10, 10);

    const int variant = FlxG::random->int_(1, 2);
    animation->play("note"_s + note + "-" + variant, true);
    // Has to follow play, which makes the chosen variant current. The rate lands between 22 and 26
    // frames a second, so two bursts started together needn't run in step.
    if (const Ref<FlxAnimation> burst = animation->curAnim) burst->frameRate = 24 + FlxG::random->int_(-2, 2);
}

void NoteSplash::loadAnims(String skin) {
    constexpr const char* COLOURS[] = {"purple", "blue", "green", "red"};
    frames = Paths::getSparrowAtlas(skin);
    for (const int variant : {1, 2})
        for (int lane = 0; lane < 4; ++lane)
            animation->addByPrefix("note"_s + lane + "-" + variant,
                                   "note splash "_s + COLOURS[lane] + " " + variant, 24, false);
    textureLoaded = skin;
}

void NoteSplash::update(double elapsed) {
    // Without a sheet there is nothing to wait for.
    if (const Ref<FlxAnimation> burst = animation->curAnim; !burst || burst->finished) kill();
    FlxSprite::update(elapsed);
}
