/*
 * Zooms, holds and shakes the cameras for chart events, with defaults for values that hold no
 * number.
 */
#include "play/events/actions.h"
#include "settings/ClientPrefs.h"

void bumpZoom(PlayState& play, const String& ofGame, const String& ofHud) {
    constexpr double CLOSEST = 1.35;
    // From a zoom of 1.35 on, neither camera is bumped, so repeated events can't add up without
    // end.
    if (!ClientPrefs::camZooms || FlxG::camera->zoom >= CLOSEST) return;
    FlxG::camera->zoom += numberIn(ofGame, 0.015) * play.defaultCamZoom;
    play.camHUD->zoom += numberIn(ofHud, 0.03);
}

// Two empty values give the camera back to the singers.
void holdCamera(PlayState& play, const String& x, const String& y) {
    // Marks a missing number, so that a written 0 still counts: "0" and "" hold the camera at 0,
    // 0.
    constexpr double NONE = -1e300;
    play.isCameraOnForcedPos = numberIn(x, NONE) != NONE || numberIn(y, NONE) != NONE;
    if (play.isCameraOnForcedPos) play.camFollow->set(numberIn(x), numberIn(y));
}

// "0.5, 0.01": seconds and strength
static void shake(FlxCamera& camera, const String& value) {
    const Array<String> numbers = value.split(",");
    const double duration = numberIn(numbers[0]), intensity = numbers.length > 1 ? numberIn(numbers[1]) : 0;
    if (duration > 0 && intensity != 0) camera.shake(intensity, duration);
}

void shakeScreen(PlayState& play, const String& ofGame, const String& ofHud) {
    shake(*play.camGame, ofGame);
    shake(*play.camHUD, ofHud);
}
