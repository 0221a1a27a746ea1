/*
 * Points the camera at whoever sings. moveCameraSection() reads the current section, handles the
 * girlfriend itself and leaves the other two to moveCamera(). Both set camFollow through aimAt()
 * and may start the tutorial's zoom, for which cameraTwn marks a tween under way.
 */
#include "play/PlayState.h"

#include "settings/Paths.h"
#include "song/Conductor.h"

static void aimAt(PlayState& play, const FlxPoint& place, const Array<double>& stageOffset) {
    play.camFollow->set(place.x + stageOffset[0], place.y + stageOffset[1]);
}

// In the tutorial the camera also goes closer to whoever shows the way, and back.
static void zoomInTutorial(PlayState& play, double zoom) {
    const bool isTutorial = Paths::formatToSongPath(PlaySession::SONG.song) == "tutorial";
    // A zoom asked for while another runs is dropped, not queued. The callback below clears
    // cameraTwn, without which no further zoom could start.
    if (!isTutorial || play.cameraTwn || FlxG::camera->zoom == zoom) return;
    const Ref<PlayState> self = &play;
    // Four steps, turned from milliseconds into seconds: at 150 ms a step the zoom takes 0.6 s.
    play.cameraTwn = FlxTween::tween(
        FlxG::camera, {{"zoom", zoom}}, Conductor::stepCrochet * 4 / 1000,
        {{"ease", FlxEase::elasticInOut}, {"onComplete", Function([self] { self->cameraTwn = nullptr; })}});
}

void PlayState::tweenCamIn() { zoomInTutorial(*this, 1.3); }

void PlayState::moveCamera(bool isDad) {
    if (isDad) {
        aimAt(*this, *dad->cameraAim(false), opponentCameraOffset);
        tweenCamIn();
    } else {
        aimAt(*this, *boyfriend->cameraAim(true), boyfriendCameraOffset);
        zoomInTutorial(*this, 1);
    }
}

void PlayState::moveCameraSection() {
    const ChartSection section = PlaySession::SONG.notes[curSection];
    if (section.isNull()) return;
    // Without a girlfriend, her section falls through to the singer that mustHitSection names.
    if (gf && section.gfSection) {
        const Ref<FlxPoint> middle = gf->getMidpoint();
        middle->set(middle->x + gf->cameraPosition[0], middle->y + gf->cameraPosition[1]);
        aimAt(*this, *middle, girlfriendCameraOffset);
        tweenCamIn();
        callOnScripts("onMoveCamera", {"gf"});
        return;
    }
    const bool isDad = !section.mustHitSection;
    moveCamera(isDad);
    callOnScripts("onMoveCamera", {isDad ? "dad" : "boyfriend"});
}

void PlayState::snapCamFollowToPos(double x, double y) {
    // Both points get the same place, so there is no way left to glide.
    camFollow->set(x, y);
    camFollowPos->setPosition(x, y);
}
