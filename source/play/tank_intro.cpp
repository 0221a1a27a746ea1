/*
 * Plays a timed scene before a song and then starts the countdown. tankIntro chooses the scene by
 * the song's name. The constructor hides the opponent and the HUD and puts an actor in his place;
 * the scene's method then sets the length and hangs its actions on the timeline. When the timeline
 * finishes, end brings back characters, HUD and camera, so whatever a scene hides or hooks up has
 * to be undone there.
 */
#include "animateatlas/AtlasFrameMaker.h"
#include "objects/props/BGSprite.h"
#include "play/CutsceneHandler.h"
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/Conductor.h"

// The scenes before the songs of the admiral. They run to their end, and then everybody is back in place.

namespace {

// One showing of a scene. tankIntro gives up its reference on return; from then on the callbacks
// on the timeline and the animations keep the object alive, which is why they capture a Ref and
// not a bare this.
class TankScene : public Counted {
  public:
    explicit TankScene(PlayState& play) : play(play), timeline(make<CutsceneHandler>()) {
        play.dadGroup->alpha = CoolUtil::ALMOST_INVISIBLE;
        play.camHUD->visible = false;
        admiral = actor(-20, 320, "cutscenes/" + play.songName());
        play.addBehindDad(admiral);
        lookAt(280, 170);
        const Ref<TankScene> self = this;
        timeline->finishCallback = Function(&play, [self] { self->end(); });
    }

    void ugh();
    void guns();
    void stress();

  private:
    // ---- tools ----

    Ref<FlxSprite> actor(double x, double y, const String& sheet) {
        Ref<FlxSprite> sprite = make<FlxSprite>(x, y);
        sprite->antialiasing = ClientPrefs::globalAntialiasing;
        // A null sheet leaves the frames to the caller, as for the squirrel, whose frames are
        // built from an atlas.
        if (!sheet.isNull()) sprite->frames = Paths::getSparrowAtlas(sheet);
        timeline->push(sprite);
        return sprite;
    }
    static void perform(FlxSprite& actor, const char* name, const char* prefix) {
        actor.animation->addByPrefix(name, prefix, 24, false);
        actor.animation->play(name, true);
    }
    // Finishing an animation jumps to its last frame, where the sprite then stands still. Before
    // anything has been played there is no curAnim.
    static void holdLast(FlxSprite& sprite) {
        if (const Ref<FlxAnimation> shown = sprite.animation->curAnim) shown->finish();
    }
    void lookAt(double x, double y) { play.camFollow->set(play.dad->x + x, play.dad->y + y); }
    // Moves on from the present target, whereas lookAt starts from the opponent. In ugh, 750, 100
    // and later -750, -100 thus lead back to the same point.
    void lookFurther(double x, double y) {
        play.camFollow->set(play.camFollow->x + x, play.camFollow->y + y);
    }
    static void zoomTo(double zoom, double seconds, double delay = 0, Function ease = FlxEase::quadInOut) {
        FlxTween::tween(FlxG::camera, {{"zoom", zoom}}, seconds, {{"ease", ease}, {"startDelay", delay}});
    }
    // The action is handed the scene when its time comes, so the lambdas passed here need no
    // captures and can't hold a dangling pointer.
    template <class F> void at(double seconds, F action) {
        const Ref<TankScene> self = this;
        timeline->timer(seconds, Function(&play, [self, action] { action(*self); }));
    }
    // The voice is loaded now but waits for the timeline's start, so that it doesn't run ahead of
    // the timed actions.
    void speakFromStart(const char* sound) {
        const Ref<FlxSound> voice = make<FlxSound>();
        voice->loadEmbedded(Paths::sound(sound));
        FlxG::sound->list->add(voice);
        timeline->onStart = Function(&play, [voice] { voice->play(true); });
    }
    void end();

    // ---- the escape ----

    void addGirlfriends();
    void turnAround();
    void landOnDrum();
    void standWide();
    void moveWatchers(double way) {
        if (!play.foregroundSprites) return;
        for (const Ref<BGSprite>& watcher : play.foregroundSprites->all()) watcher->y += way;
    }

    PlayState& play;
    Ref<CutsceneHandler> timeline;
    // Apart from admiral, these are set by stress alone. There too, dancing is null at low
    // quality, and dancing, turning and squirrel are null without a girlfriend, so check before
    // use.
    Ref<FlxSprite> admiral, admiralLater, dancing, turning, squirrel, player;
    bool wasWide = false;
};

void TankScene::end() {
    // Four and a half beats: at a crochet of 500 the music fades and the camera returns within
    // 2.25 seconds, while the countdown is already under way.
    const double time = Conductor::crochet / 1000 * 4.5;
    if (FlxG::sound->music) FlxG::sound->music->fadeOut(time);
    zoomTo(play.defaultCamZoom, time);
    play.moveCamera(true);
    play.startCountdown();
    // All three groups are restored whatever the scene was, though only stress hides the other
    // two.
    for (const Ref<FlxSpriteGroup>& group : {play.dadGroup, play.gfGroup, play.boyfriendGroup})
        group->alpha = 1;
    play.camHUD->visible = true;
    // guns repeats "sad" and stress holds "idle" by means of these callbacks. Left in place, they
    // would interfere with the animations of the song.
    play.boyfriend->animation->finishCallback = nullptr;
    if (!play.gf) return;
    play.gf->animation->finishCallback = nullptr;
    play.gf->dance();
}

// ---- the admiral is not amused ----

void TankScene::ugh() {
    timeline->endTime = 12;
    timeline->music = "DISTORTO";
    for (const char* sound : {"wellWellWell", "killYou", "bfBeep"}) play.precacheList.set(sound, "sound");
    // Registered without being played, as the first speech comes before it; perform on the next
    // line starts that one at once.
    admiral->animation->addByPrefix("killYou", "TANK TALK 1 P2", 24, false);
    perform(*admiral, "wellWell", "TANK TALK 1 P1");
    FlxG::camera->zoom *= 1.2;

    at(0.1, [](TankScene&) { FlxG::sound->play(Paths::sound("wellWellWell")); });
    at(3, [](TankScene& scene) { scene.lookFurther(750, 100); });
    at(4.5, [](TankScene& scene) {
        scene.play.boyfriend->playAnim("singUP", true);
        scene.play.boyfriend->specialAnim = true;
        FlxG::sound->play(Paths::sound("bfBeep"));
    });
    at(6, [](TankScene& scene) {
        scene.lookFurther(-750, -100);
        scene.admiral->animation->play("killYou", true);
        FlxG::sound->play(Paths::sound("killYou"));
    });
}

// ---- he says it with music ----

void TankScene::guns() {
    timeline->endTime = 11.5;
    timeline->music = "DISTORTO";
    admiral->setPosition(admiral->x + 40, admiral->y + 10);
    perform(*admiral, "tightBars", "TANK TALK 2");
    holdLast(*play.boyfriend);
    speakFromStart("tankSong2");

    at(0, [](TankScene& scene) {
        // With a defaultCamZoom of 0.9 the camera goes to 1.08, from second 4 to 1.296, and from
        // 4.5 back to 1.08. Each delay equals the end of the tween before, so no two of them set
        // the zoom at once.
        const double near = scene.play.defaultCamZoom * 1.2;
        zoomTo(near, 4);
        zoomTo(near * 1.2, 0.5, 4);
        zoomTo(near, 1, 4.5);
    });
    at(4, [](TankScene& scene) {
        const Ref<Character> gf = scene.play.gf;
        if (!gf) return;
        gf->playAnim("sad", true);
        // Starts "sad" again whenever it ends, until end removes the callback. It looks up gf
        // through play each time and so doesn't hold on to one character.
        gf->animation->finishCallback =
            Function(&scene.play, [&play = scene.play] { play.gf->playAnim("sad", true); });
    });
}

// ---- the owl escapes, and somebody lands on the drum ----

void TankScene::addGirlfriends() {
    const double x = play.gf->x, y = play.gf->y;
    if (!ClientPrefs::lowQuality) {
        dancing = actor(x - 107, y + 140, "characters/gfTankmen");
        dancing->animation->addByPrefix("dance", "GF Dancing at Gunpoint", 24, true);
        dancing->animation->play("dance", true);
        play.addBehindGF(dancing);
    }
    turning = actor(x - 104, y + 122, "cutscenes/stressGF");
    turning->animation->addByPrefix("getRektLmao", "GF STARTS TO TURN PART 2", 24, false);
    perform(*turning, "dieBitch", "GF STARTS TO TURN PART 1");
    turning->animation->pause();
    // At low quality nobody dances, so the paused first picture of the turn is visible from the
    // beginning and fills the gap.
    if (dancing) turning->alpha = CoolUtil::ALMOST_INVISIBLE;
    play.addBehindGF(turning);

    squirrel = actor(x - 849, y - 264, nullptr);
    if (const Ref<FlxFramesCollection> frames =
            animateatlas::AtlasFrameMaker::construct("cutscenes/stressPico"))
        squirrel->frames = frames;
    squirrel->animation->addByPrefix("anim", "Pico Badass", 24, false);
    squirrel->alpha = CoolUtil::ALMOST_INVISIBLE;
    play.addBehindGF(squirrel);
}

void TankScene::standWide() {
    play.snapCamFollowToPos(630, 425);
    FlxG::camera->zoom = 0.8;
    play.cameraSpeed = 1;
    // exchange returns the old value: false on the first call, true on the second. The onlookers,
    // lowered by 100 at the start of stress, therefore rise again only on the second call.
    if (std::exchange(wasWide, true)) moveWatchers(-100);
}

void TankScene::turnAround() {
    FlxTween::tween(play.camFollow, {{"x", 650}, {"y", 300}}, 1, {{"ease", FlxEase::sineOut}});
    // Called at 15.2 seconds, this reaches 1.296 at 17.45, just before standWide sets 0.8 at 17.5.
    // A longer tween would go on overwriting that value.
    zoomTo(1.2 * 1.2 * 0.9, 2.25);
    if (dancing) dancing->visible = false;
    // The landing normally follows the end of the turn. Without a turning sprite there is no such
    // end to wait for.
    if (!turning) return landOnDrum();
    turning->alpha = 1;
    turning->animation->play("dieBitch", true);
    const Ref<TankScene> self = this;
    // Called twice: when the first part ends it starts the second, and when that ends the name
    // differs and the landing begins.
    turning->animation->finishCallback = Function(&play, [self](const String& name) {
        if (name != "dieBitch") return self->landOnDrum();
        self->turning->animation->play("getRektLmao", true);
        self->turning->offset.set(224, 445);
    });
}

void TankScene::landOnDrum() {
    player->visible = false;
    play.boyfriendGroup->alpha = 1;
    play.boyfriend->playAnim("bfCatch", true);
    play.boyfriend->animation->finishCallback = Function(&play, [&play = play](const String& name) {
        // The "idle" started below also ends in this callback; without the check it would start
        // itself again and again.
        if (name == "idle") return;
        play.boyfriend->playAnim("idle", true);
        holdLast(*play.boyfriend);
    });
    if (!turning) return;
    turning->animation->finishCallback = nullptr;
    turning->visible = false;
    // The squirrel appears in the same step in which the turning sprite vanishes, so the place is
    // never empty. The real girlfriend returns when its animation is over.
    squirrel->alpha = 1;
    squirrel->animation->play("anim", true);
    const Ref<TankScene> self = this;
    squirrel->animation->finishCallback = Function(&play, [self] {
        self->squirrel->visible = false;
        self->play.gfGroup->alpha = 1;
    });
}

// The player's double: the game's own player is in tin here. One of a mod isn't, whatever his name.
static String clothesOf(const PlayState& play) {
    const String tin = "characters/bf-holding-gf";
    // The name alone isn't enough, as a mod may supply its own picture under the same path; the
    // file that is found must also be the game's own.
    const bool isOurs =
        play.boyfriend->imageFile == tin &&
        findContent("images/" + tin + ".png") == Paths::getPreloadPath("images/" + tin + ".png");
    return isOurs ? "characters/bf-tin" : "characters/BOYFRIEND";
}

void TankScene::stress() {
    timeline->endTime = 35.5;
    admiral->setPosition(admiral->x - 54, admiral->y - 14);
    // Doubles act in place of both groups. landOnDrum shows the player again, the end of the
    // squirrel's animation the girlfriend, and end covers both in any case.
    for (const Ref<FlxSpriteGroup>& group : {play.gfGroup, play.boyfriendGroup})
        group->alpha = CoolUtil::ALMOST_INVISIBLE;
    lookAt(400, 170);
    zoomTo(0.9 * 1.2, 1);
    moveWatchers(100);

    // The second half of the speech is on a sheet of its own. This actor waits, nearly
    // transparent, until it replaces the first at 19.5 seconds.
    admiralLater = actor(16, 312, "cutscenes/stress2");
    admiralLater->alpha = CoolUtil::ALMOST_INVISIBLE;
    play.addBehindDad(admiralLater);
    if (play.gf) addGirlfriends();
    player = actor(play.boyfriend->x + 5, play.boyfriend->y + 20, clothesOf(play));
    perform(*player, "idle", "BF idle dance");
    holdLast(*player);
    play.addBehindBF(player);
    perform(*admiral, "godEffingDamnIt", "TANK TALK 3");
    speakFromStart("stressCutscene");

    at(15.2, [](TankScene& scene) { scene.turnAround(); });
    at(17.5, [](TankScene& scene) { scene.standWide(); });
    at(19.5, [](TankScene& scene) {
        perform(*scene.admiralLater, "lookWhoItIs", "TANK TALK 3");
        scene.admiralLater->alpha = 1;
        scene.admiral->visible = false;
    });
    at(20, [](TankScene& scene) { scene.lookAt(500, 170); });
    at(31.2, [](TankScene& scene) {
        const Ref<Boyfriend> boyfriend = scene.play.boyfriend;
        boyfriend->playAnim("singUPmiss", true);
        scene.play.camFollow->set(boyfriend->x + 280, boyfriend->y + 200);
        // Lets the camera rush to the player; standWide sets the speed back to 1 a second later.
        scene.play.cameraSpeed = 12;
        zoomTo(0.9 * 1.2 * 1.2, 0.25, 0, FlxEase::elasticOut);
    });
    at(32.2, [](TankScene& scene) { scene.standWide(); });
}

// A further scene needs a row here and a sheet under cutscenes/ named after the song, since the
// constructor loads it by that name.
constexpr struct {
    const char* song;
    void (TankScene::*play)();
} SCENES[] = {{"ugh", &TankScene::ugh}, {"guns", &TankScene::guns}, {"stress", &TankScene::stress}};

} // namespace

void PlayState::tankIntro() {
    const Ref<TankScene> scene = make<TankScene>(*this);
    for (auto [song, play] : SCENES)
        if (songName() == song) (scene.get()->*play)();
}
