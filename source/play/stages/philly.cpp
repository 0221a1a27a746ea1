/*
 * Builds a city street whose windows change colour every fourth beat and through which a train
 * passes now and then. beatHit starts the train by chance; from then on update calls runTrain,
 * which moves it in fixed steps once its sound has reached the moment of arrival, until trainReset
 * parks it out of sight. As the sound is the clock, setMotion halts and resumes it. The same
 * update fades the windows and removes faded glow particles.
 */
#include "play/stages/built_in_stages.h"
#include "settings/Paths.h"
#include "song/Conductor.h"

#include <algorithm>

static constexpr double OUT_OF_SIGHT = 2000; // also while the camera looks at the player

static void build(PlayState& play) {
    addProp(play, {"philly/sky", -100, 0, 0.1, 0.1, 1, DETAIL});
    addProp(play, {"philly/city", -10, 0, 0.3, 0.3, 0.85});
    play.phillyLightsColors = {int(0xFF31A2FD), int(0xFF31FD8C), int(0xFFFB33F5), int(0xFFFD4531),
                               int(0xFFFBA633)};
    play.phillyWindow = addProp(play, {"philly/window", -10, 0, 0.3, 0.3, 0.85});
    play.phillyWindow->alpha = 0;
    addProp(play, {"philly/behindTrain", -40, 50, 1, 1, 1, DETAIL});
    play.phillyTrain = addProp(play, {"philly/train", OUT_OF_SIGHT, 360});
    play.trainSound = make<FlxSound>();
    play.trainSound->loadEmbedded(Paths::sound("train_passes"));
    FlxG::sound->list->add(play.trainSound);
    play.phillyStreet = addProp(play, {"philly/street", -40, 50});
}

// ---- the train ----

void PlayState::trainStart() {
    // Without the sound that build loads the train has no clock, so on other stages the call does
    // nothing.
    if (!trainSound) return;
    trainMoving = true;
    if (!trainSound->playing) trainSound->play(true);
}

void PlayState::trainReset() {
    if (!phillyTrain) return;
    if (gf) {
        gf->danced = false;
        gf->playAnim("hairFall");
        gf->specialAnim = true;
    }
    phillyTrain->x = FlxG::width + 200;
    // Flixel draws a sprite at x minus offset. With a width of 1280, x is 1480 and the offset
    // -520, so the parked picture stands at 2000.
    phillyTrain->offset.x = phillyTrain->x - OUT_OF_SIGHT;
    trainMoving = trainFinishing = startedMoving = false;
    trainCars = 8;
}

static constexpr double STEP = 400, STEP_TIME = 1 / 24.0; // pixels, seconds

// The picture of a car is drawn again and again, until all have passed.
static void moveTrain(PlayState& play) {
    constexpr double CAR_IS_OVER = -2000, NEXT_CAR = -1150, LAST_IS_GONE = -4000;
    play.phillyTrain->x -= STEP;
    // From -1150 a car takes three steps, to -1550, -1950 and -2350, and then jumps back. With
    // trainCars at 8, the eighth jump sets trainFinishing, and x runs on beyond -4000.
    if (play.phillyTrain->x < CAR_IS_OVER && !play.trainFinishing) {
        play.phillyTrain->x = NEXT_CAR;
        play.trainFinishing = --play.trainCars <= 0;
    }
    if (play.phillyTrain->x < LAST_IS_GONE && play.trainFinishing) play.trainReset();
}

void PlayState::updateTrainPos() {
    constexpr double ARRIVES = 4700; // ms of the sound
    if (!trainSound) return;
    if (trainSound->time >= ARRIVES) {
        startedMoving = true;
        if (gf) {
            gf->playAnim("hairBlow");
            gf->specialAnim = true;
        }
    }
    if (startedMoving) moveTrain(*this);
}

// Right after a step the offset is near -400, so the picture still stands at its old place; it
// slides to x as the timing nears STEP_TIME. Once trainReset has cleared startedMoving, the
// parking offset is left alone.
static void runTrain(PlayState& play, double elapsed) {
    play.trainFrameTiming += elapsed;
    if (play.trainFrameTiming >= STEP_TIME) {
        // At most one step's time is carried over, so a long frame can't build up a backlog of
        // steps.
        play.trainFrameTiming = std::min(play.trainFrameTiming - STEP_TIME, STEP_TIME);
        play.updateTrainPos();
    }
    // It is drawn on its way to where the last step has led.
    if (play.startedMoving) play.phillyTrain->offset.x = STEP * (play.trainFrameTiming / STEP_TIME - 1);
}

// ---- frames and beats ----

static void update(PlayState& play, double elapsed) {
    if (play.trainMoving) runTrain(play, elapsed);
    // At a crochet of 500 the windows lose 0.75 alpha a second and are dark after about 1.3
    // seconds.
    play.phillyWindow->alpha -= Conductor::crochet / 1000 * FlxG::elapsed * 1.5;
    if (!play.phillyGlowParticles) return;
    // The loop walks a copy because remove, told to splice, shortens the group's own list.
    for (const Ref<FlxBasic>& member : play.phillyGlowParticles->members.copy()) {
        const Ref<FlxSprite> particle = cast<FlxSprite>(member);
        if (!particle || particle->alpha > 0) continue;
        play.phillyGlowParticles->remove(member, true);
        particle->destroy();
    }
}

static void lightWindows(PlayState& play) {
    play.curLight = FlxG::random->int_(0, play.phillyLightsColors.length - 1, {play.curLight});
    play.phillyWindow->color = play.phillyLightsColors[play.curLight];
    play.phillyWindow->alpha = 1;
}

static void beatHit(PlayState& play) {
    if (!play.trainMoving) ++play.trainCooldown;
    if (play.curBeat % 4 == 0) lightWindows(play);
    // A start is possible on beats 4, 12, 20 and so on, with a chance of 30 percent. The cooldown
    // begins at -4 to 0 and must reach 9, so at least nine beats pass between two trains.
    if (play.curBeat % 8 != 4 || !FlxG::random->bool_(30) || play.trainMoving || play.trainCooldown <= 8)
        return;
    play.trainCooldown = FlxG::random->int_(-4, 0);
    play.trainStart();
}

// The train keeps time by its sound.
static void setMotion(PlayState& play, bool runs) {
    if (runs) play.trainSound->resume();
    else play.trainSound->pause();
}

static const BuiltInStage philly = {
    .name = "philly",
    .build = build,
    .beatHit = beatHit,
    .update = update,
    .setMotion = setMotion,
};
