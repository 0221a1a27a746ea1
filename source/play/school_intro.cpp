/*
 * Plays an opening scene in timer steps, then hands over to the dialogue or straight to the
 * countdown. schoolIntro picks a cover by song: red for "thorns", none for "roses", black
 * otherwise, which the timer fades away. Only the red cover together with a dialogue leads to
 * Scream, which shows a face, plays its sound and then fades over to the talk.
 */
#include "flixel/FlxCamera.h"
#include "play/PlayState.h"
#include "play/intros.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

// Before the songs of the hand-held game: the screen lights up, somebody loses their temper, and then they
// talk. Whatever is missing of it, the song begins.

namespace {

constexpr double STEP = 0.3; // seconds
constexpr int STEPS = 7;
// Seven steps of 0.15 make 1.05, a little over the whole range, so a fade really reaches its end
// in spite of rounding. The seven steps take 2.1 seconds.
constexpr double ALPHA = 0.15; // of a step

// Its last words, and the way over to the talk.
class Scream : public Counted {
  public:
    Scream(PlayState& play, Ref<FlxSprite> redScreen, Ref<DialogueBox> talk)
        : play(play), redScreen(redScreen), talk(talk), face(make<FlxSprite>()) {
        face->frames = Paths::getSparrowAtlas("weeb/senpaiCrazy");
        face->animation->addByPrefix("idle", "Senpai Pre Explosion", 24, false);
        face->setGraphicSize(wholeNumber(face->width * PlaySession::daPixelZoom));
        face->scrollFactor.set();
        face->updateHitbox();
        face->screenCenter();
        face->x += 300;
        face->y += DialogueBoxVexil::top() / 2; // its lower edge is cut
        face->alpha = 0;
    }

    void appear() {
        play.add(face);
        // Nothing else holds this object once schoolIntro's callback has returned, so each
        // callback carries a Ref to keep it alive until the talk begins.
        const Ref<Scream> self = this;
        make<FlxTimer>()->start(STEP,
                                Function(&play,
                                         [self](Ref<FlxTimer> timer) {
                                             self->face->alpha += ALPHA;
                                             if (timer->loopsLeft == 0) self->begin();
                                         }),
                                STEPS);
    }

  private:
    void begin() {
        const Ref<Scream> self = this;
        const Function end(&play, [self] { self->end(); });
        face->animation->play("idle");
        // Normally the end of the sound calls end(). Without the file that would never come and
        // the scene would hang, so it ends at once.
        if (!Paths::finds("sounds/Senpai_Dies."_s + Paths::SOUND_EXT, "SOUND")) return this->end();
        FlxG::sound->play(Paths::sound("Senpai_Dies"), 1, false, nullptr, true, end);
        make<FlxTimer>()->start(3.2,
                                Function(&play, [] { FlxG::camera->fade(FlxColor::WHITE, 1.6, false); }));
    }

    void end() {
        play.remove(face);
        play.remove(redScreen);
        const Ref<Scream> self = this;
        const Function talk(&play, [self] {
            self->play.add(self->talk);
            self->play.camHUD->visible = true;
        });
        // This fades back in from white, and the last argument forces it over the fade to white
        // begun earlier. The talk is added only when it has finished.
        FlxG::camera->fade(FlxColor::WHITE, ClientPrefs::flashing ? 0.01 : 1, true, talk, true);
    }

    PlayState& play;
    Ref<FlxSprite> redScreen;
    Ref<DialogueBox> talk;
    Ref<FlxSprite> face;
};

} // namespace

void PlayState::schoolIntro(Ref<DialogueBox> dialogueBox) {
    inCutscene = true;
    const String song = songName();
    Ref<FlxSprite> black, red;
    if (song == "thorns") {
        red = coverView(*this, 0xFFFF1B31);
        camHUD->visible = false;
    } else if (song != "roses") {
        black = coverView(*this, FlxColor::BLACK);
    }
    make<FlxTimer>()->start(STEP,
                            Function(this,
                                     [=, this](Ref<FlxTimer> timer) {
                                         if (black) black->alpha -= ALPHA;
                                         // Also reached for "roses", which has no cover: the timer
                                         // then merely delays what follows. Everything below runs
                                         // once, on the last step.
                                         if (timer->loopsLeft > 0) return;
                                         if (black) remove(black);
                                         if (dialogueBox && red)
                                             return make<Scream>(*this, red, dialogueBox)->appear();
                                         if (dialogueBox) return void(add(dialogueBox));
                                         if (red) remove(red);
                                         camHUD->visible = true;
                                         startCountdown();
                                     }),
                            STEPS);
}
