#include "play/PlayState.h"

#include "settings/Paths.h"
#include "song/Conductor.h"

// Puts the camera's aim on a character. `side`: the player's own offset moves it the other way.
static void aimAt(PlayState& play, const Character& character, double x, double y,
                  const Array<double>& stageOffset, double side = 1) {
    Ref<FlxPoint> middle = character.getMidpoint();
    Array<double> own = character.cameraPosition;
    play.camFollow->set(middle->x + x + side * own[0] + stageOffset[0],
                        middle->y + y + own[1] + stageOffset[1]);
}

// In the tutorial the camera also goes closer to whoever shows the way, and back.
static void zoomInTutorial(PlayState& play, double zoom) {
    bool isTutorial = Paths::formatToSongPath(PlayState::SONG.song) == "tutorial";
    if (!isTutorial || play.cameraTwn || FlxG::camera->zoom == zoom) return;
    Ref<PlayState> self = &play;
    play.cameraTwn = FlxTween::tween(
        FlxG::camera, {{"zoom", zoom}}, Conductor::stepCrochet * 4 / 1000,
        {{"ease", FlxEase::elasticInOut}, {"onComplete", Function([self] { self->cameraTwn = nullptr; })}});
}

void PlayState::tweenCamIn() { zoomInTutorial(*this, 1.3); }

void PlayState::moveCamera(bool isDad) {
    if (isDad) {
        aimAt(*this, *dad, 150, -100, opponentCameraOffset);
        tweenCamIn();
    } else {
        aimAt(*this, *boyfriend, -100, -100, boyfriendCameraOffset, -1);
        zoomInTutorial(*this, 1);
    }
}

void PlayState::moveCameraSection() {
    const ChartSection section = SONG.notes[curSection];
    if (section.isNull()) return;
    if (gf && section.gfSection) {
        aimAt(*this, *gf, 0, 0, girlfriendCameraOffset);
        tweenCamIn();
        callOnScripts("onMoveCamera", {"gf"});
        return;
    }
    bool isDad = !section.mustHitSection;
    moveCamera(isDad);
    callOnScripts("onMoveCamera", {isDad ? "dad" : "boyfriend"});
}

void PlayState::snapCamFollowToPos(double x, double y) {
    camFollow->set(x, y);
    camFollowPos->setPosition(x, y);
}
