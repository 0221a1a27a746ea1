/*
 * Plays the scene before the count-in of a story song. startIntro goes straight to startCountdown
 * outside story mode or once seenCutscene is set; otherwise the song's name picks a scene from a
 * table. Scenes set tweens, timers or a dialogue box going and return, so a scene must bring about
 * startCountdown itself when it is over, or the song does not begin. readDialogue has to run
 * before, as the dialogue box is given what it has read.
 */
#include "play/intros.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

// What comes between the fade and the count-in when a song of a week is played for the first time.

// Null when there is none.
static String fileOfSong(const PlayState& play, const String& name) {
    return findContent("data/" + play.songName() + "/" + name);
}

// For a song named senpai this looks for data/senpai/senpaiDialogue.txt.
static String pixelTalkOf(const PlayState& play) {
    return fileOfSong(play, play.songName() + "Dialogue.txt");
}

void PlayState::readDialogue() {
    if (const String file = fileOfSong(*this, "dialogue.json"); !file.isNull())
        dialogueJson = readRecord(file);
    if (const String file = pixelTalkOf(*this); !file.isNull()) dialogue = CoolUtil::coolTextFile(file);
}

Ref<FlxSprite> coverView(PlayState& play, FlxColor colour) {
    // At four times the window's size the cover fills the view down to a zoom of 0.25: 1280 pixels
    // become 5120. With a scroll factor of zero it stays put when the camera moves. The caller has
    // to remove it.
    constexpr int ENOUGH = 4;
    Ref<FlxSprite> sprite = make<FlxSprite>();
    sprite->makeGraphic(FlxG::width * ENOUGH, FlxG::height * ENOUGH, colour);
    sprite->scrollFactor.set();
    sprite->screenCenter();
    play.add(sprite);
    return sprite;
}

static void lightning(PlayState& play) {
    const Ref<FlxSprite> flash = coverView(play, FlxColor::WHITE);
    flash->blend = openfl::display::BlendMode::ADD;
    if (!ClientPrefs::flashing) flash->alpha = 0.3; // enough to see why everybody starts
    play.camHUD->visible = false;
    const Ref<FlxPoint> middle = play.dad->getMidpoint();
    play.snapCamFollowToPos(middle->x + 150, middle->y - 100);
    play.inCutscene = true;

    // Runs 1.1 seconds after the start, the delay of 0.1 and the fade of 1 together.
    Function begin = Function(&play, [&play, flash] {
        play.camHUD->visible = true;
        play.remove(flash);
        play.startCountdown();
    });
    FlxTween::tween(flash, {{"alpha", 0}}, 1,
                    {{"startDelay", 0.1}, {"ease", FlxEase::linear}, {"onComplete", begin}});
    FlxG::sound->play(Paths::soundRandom("thunder_", 1, 2));
    if (play.gf) play.gf->playAnim("scared", true);
    play.boyfriend->playAnim("scared", true);
}

static void lightsOn(PlayState& play) {
    const Ref<FlxSprite> darkness = coverView(play, FlxColor::BLACK);
    play.camHUD->visible = false;
    play.inCutscene = true;
    Function leave = Function(&play, [&play, darkness] { play.remove(darkness); });
    FlxTween::tween(darkness, {{"alpha", 0}}, 0.7, {{"ease", FlxEase::linear}, {"onComplete", leave}});
    FlxG::sound->play(Paths::sound("Lights_Turn_On"));
    // The camera jumps while the cover is still opaque, so nobody sees it move.
    play.snapCamFollowToPos(400, -1600);
    FlxG::camera->focusOn(play.camFollow);
    FlxG::camera->zoom = 1.5;

    // The timer outlasts the fade of 0.7 seconds, then the zoom takes 2.5, so the count-in starts
    // about 3.3 seconds in.
    make<FlxTimer>()->start(0.8, Function(&play, [&play] {
                                play.camHUD->visible = true;
                                FlxTween::tween(
                                    FlxG::camera, {{"zoom", play.defaultCamZoom}}, 2.5,
                                    {{"ease", FlxEase::quadInOut},
                                     {"onComplete", Function(&play, [&play] { play.startCountdown(); })}});
                            }));
}

static void school(PlayState& play) {
    // Without the text file there is nothing to talk about, and schoolIntro is called without a
    // box.
    if (pixelTalkOf(play).isNull()) return play.schoolIntro();
    const Ref<DialogueBox> talk = make<DialogueBox>(false, play.dialogue);
    talk->finishThing = Function(&play, [&play] { play.startCountdown(); });
    talk->nextDialogueThing = Function(&play, [&play] { play.startNextDialogue(); });
    talk->skipDialogueThing = Function(&play, [&play] { play.skipDialogue(); });
    talk->cameras = {play.camHUD};
    play.schoolIntro(talk);
}
static void angrySchool(PlayState& play) {
    FlxG::sound->play(Paths::sound("ANGRY"));
    school(play);
}
// Without figures there is nobody to see.
static void tank(PlayState& play) { ClientPrefs::optimization ? play.startCountdown() : play.tankIntro(); }

// The name must equal songName() exactly; a song without a row goes straight to the count-in.
static constexpr struct {
    const char* song;
    void (*play)(PlayState&);
} intros[] = {
    {"monster", lightning}, {"winter-horrorland", lightsOn},
    {"senpai", school},     {"roses", angrySchool},
    {"thorns", school},     {"ugh", tank},
    {"guns", tank},         {"stress", tank},
};

static void playIntro(PlayState& play) {
    const String name = play.songName();
    for (auto [song, intro] : intros)
        if (name == song) return intro(play);
    play.startCountdown();
}

void PlayState::startIntro() {
    if (!PlaySession::isStoryMode || PlaySession::seenCutscene) return startCountdown();
    playIntro(*this); // scripts show films of their own as long as PlaySession::seenCutscene is false
    PlaySession::seenCutscene = true;
}
