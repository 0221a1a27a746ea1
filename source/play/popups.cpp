/*
 * Judges a hit and shows its result. popUpScore measures the timing error, judge turns it into a
 * rating and books score and accuracy, and a PopUp made for this one hit builds the pieces on
 * screen. What must outlast that object, such as the last rating, the digit and error groups and
 * the running tweens, is kept in the PlayState. So removeLast has to run first: it clears what the
 * previous hit left there before the show methods fill it again.
 */
#include "play/PlayState.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/Highscore.h"

#include <cmath>

using flixel::text::FlxText, flixel::text::FlxTextBorderStyle;

void PlayState::fadeAway(const Ref<FlxSprite>& sprite, double duration, double delay) {
    // The closure holds a Ref, so the sprite lives until the tween ends. It is taken out of the
    // state before it is destroyed, as a destroyed member must not be drawn.
    Function leave = Function(this, [this, sprite] {
        remove(sprite, true);
        sprite->destroy();
    });
    FlxTween::tween(sprite, {{"alpha", 0}}, duration, {{"startDelay", delay}, {"onComplete", leave}});
}

// ---- judging ----

static Ref<Rating> judge(PlayState& play, const Ref<Note>& note, double error) {
    // Song time runs faster than real time at a high rate: an error of 90 ms in the song at a rate
    // of 2 is judged as 45.
    Ref<Rating> earned = Conductor::judgeNote(note, error / play.playbackRate);
    play.totalNotesHit += earned->ratingMod;
    note->ratingMod = earned->ratingMod;
    note->rating = earned->name;
    if (!note->ratingDisabled) earned->increase();
    if (earned->noteSplash && !note->noteSplashDisabled) play.spawnNoteSplashOnNote(note);

    // Practice and bot hits get their rating and splash, but leave songScore, songHits and
    // totalPlayed alone.
    if (play.practiceMode || play.cpuControlled) return earned;
    play.songScore += earned->score;
    if (!note->ratingDisabled) {
        ++play.songHits;
        ++play.totalPlayed;
        play.RecalculateRating();
    }
    return earned;
}

// ---- showing ----

namespace {

// What a hit shows: the rating, the combo in digits, the timing error. By default the pieces jump and fall;
// as "DV judges" they pop up in place, and each hit replaces those of the one before.
class PopUp {
  public:
    explicit PopUp(PlayState& play) : play(play) {}

    void removeLast();
    void showComboLabel();
    void showRating(const Rating& earned);
    void showDigits();
    void showError(double error, const String& rating);

  private:
    // Places in the list of offsets that the player has set.
    enum Offset { ofRating = 0, ofDigits = 2, ofError = 4 };

    bool isInWorld() const { return !play.worldRatingPos.isNull() && ClientPrefs::ratingPosition == "WORLD"; }
    void moveByOffset(FlxObject& piece, Offset offset, bool mayBeInWorld = true) const;
    Ref<FlxSprite> makePiece(const String& image) const;
    void shrink(FlxSprite& piece, double pixelSize, double size) const;
    // Turns beats into real seconds: with a crochet of 500 ms and a rate of 2, two beats last 0.5.
    double beats(double count) const { return Conductor::crochet / 1000 * count / play.playbackRate; }

    PlayState& play;
    const bool staysInPlace = ClientPrefs::dvJudges;
    const double left = FlxG::width * 0.35;
};

void PopUp::moveByOffset(FlxObject& piece, Offset offset, bool mayBeInWorld) const {
    if (mayBeInWorld && isInWorld()) {
        piece.x += play.worldRatingPos[0];
        piece.y += play.worldRatingPos[1];
    } else {
        // The offsets lie in pairs, so ofDigits means entries 2 and 3. The vertical one is
        // subtracted: a positive value moves the piece up.
        piece.x += ClientPrefs::comboOffset[offset];
        piece.y -= ClientPrefs::comboOffset[offset + 1];
    }
}

Ref<FlxSprite> PopUp::makePiece(const String& image) const {
    Ref<FlxSprite> piece = make<FlxSprite>();
    piece->loadGraphic(Paths::image(PlayState::isPixelStage ? "pixelUI/" + image + "-pixel" : image));
    if (ClientPrefs::ratingPosition == "HUD") piece->camera = play.camHUD;
    return piece;
}

void PopUp::shrink(FlxSprite& piece, double pixelSize, double size) const {
    bool isPixelArt = PlayState::isPixelStage;
    // Works from the current width, so a scale must have gone through updateHitbox before to
    // count: a picture of 400 at a tempRatingScale of 1.5 is 600 wide and becomes 420 with a size
    // of 0.7.
    piece.setGraphicSize(int(piece.width * (isPixelArt ? PlayState::daPixelZoom * pixelSize : size)));
    piece.antialiasing = !isPixelArt && ClientPrefs::globalAntialiasing;
}

void PopUp::removeLast() {
    auto renew = [this](Ref<FlxTypedGroup>& group) {
        play.remove(group, true);
        group->destroy();
        group = make<FlxTypedGroup>();
    };
    renew(play.noteDiffGroup);
    // Jumping pieces of earlier hits may overlap and leave by fadeAway; only those that stay in
    // place must make room.
    if (!staysInPlace) return;
    renew(play.numGroup);
    if (!play.lastRating) return;
    play.remove(play.lastRating, true);
    play.lastRating->destroy();
}

void PopUp::showComboLabel() {
    Ref<FlxSprite> label = play.comboSpr = makePiece("combo");
    label->screenCenter();
    label->x = left;
    label->y += 60;
    moveByOffset(*label, ofRating, false);
    label->visible = play.showCombo && !ClientPrefs::hideHud;
    label->velocity.x = FlxG::random->int_(1, 10);
    if (!staysInPlace) {
        label->acceleration.y = 600;
        label->velocity.y = -150;
    }
    shrink(*label, 0.85, 0.7);
    play.add(label);
    play.fadeAway(label, 0.2 / play.playbackRate, beats(2));
}

void PopUp::showRating(const Rating& earned) {
    Ref<FlxSprite> rating = play.rating = makePiece(earned.image);
    rating->scale.set(play.tempRatingScale, play.tempRatingScale);
    rating->updateHitbox();
    rating->screenCenter();
    rating->x = left - 40;
    rating->y -= 60;
    moveByOffset(*rating, ofRating);
    rating->visible = play.showRating && !ClientPrefs::hideHud;
    shrink(*rating, 0.85, 0.7);
    rating->updateHitbox();
    play.add(rating);

    if (staysInPlace) {
        play.lastRating = rating;
        // The old tween works on the sprite that removeLast has destroyed, so it must not go on.
        if (play.ratingTween) play.ratingTween->cancel();
        // Read after shrink, so the pop returns to the final size: with a scale of 0.7 and a
        // tempRatingScale of 1 it starts at 0.84.
        double x = rating->scale.x, y = rating->scale.y, jump = 1.2 * play.tempRatingScale;
        rating->scale.set(x * jump, y * jump);
        play.ratingTween =
            FlxTween::tween(rating, {{"scale.x", x}, {"scale.y", y}}, 0.1, {{"ease", FlxEase::quadOut}});
    } else {
        rating->acceleration.y = 550;
        // Upwards is negative: at -165 the piece rises for 165 / 550 = 0.3 seconds, then falls.
        rating->velocity.set(-FlxG::random->int_(0, 10), -FlxG::random->int_(140, 175));
    }
    play.fadeAway(rating, 0.2 / play.playbackRate, beats(staysInPlace ? 2 : 1));
}

void PopUp::showDigits() {
    if (staysInPlace) play.add(play.numGroup);
    int place = 0;
    // At least three digits are shown: a combo of 57 gives 0, 5, 7 and 1234 gives 1, 2, 3, 4. From
    // 10000 on, the last four remain.
    for (int unit = play.combo >= 1000 ? 1000 : 100; unit > 0; unit /= 10, ++place) {
        Ref<FlxSprite> digit = makePiece("num"_s + play.combo / unit % 10);
        digit->scale.set(play.tempRatingScale, play.tempRatingScale);
        digit->updateHitbox();
        digit->screenCenter();
        digit->x = left + 43 * place * play.tempRatingScale - 90;
        digit->y += 80;
        moveByOffset(*digit, ofDigits);
        shrink(*digit, 1, 0.5);
        digit->updateHitbox();
        digit->visible = !ClientPrefs::hideHud;

        if (staysInPlace) {
            play.numGroup->add(digit);
            double y = digit->y;
            digit->y -= FlxG::random->int_(20, 30) * play.tempRatingScale;
            FlxTween::tween(digit, {{"y", y}}, 0.2, {{"ease", FlxEase::circOut}});
        } else {
            play.add(digit);
            digit->acceleration.y = FlxG::random->int_(200, 300);
            digit->velocity.set(FlxG::random->float_(-5, 5), -FlxG::random->int_(140, 160));
        }
        play.fadeAway(digit, 0.2, beats(2));
    }
}

void PopUp::showError(double error, const String& rating) {
    if (!ClientPrefs::showMS) return;
    Ref<FlxText> text =
        make<FlxText>(left, 0, 0, Value(Highscore::floorDecimal(error, 2)).text() + " ms", 20);
    text->screenCenter(FlxAxes::Y);
    text->y -= 30;
    moveByOffset(*text, ofError);
    if (isInWorld() && PlayState::isPixelStage) text->y += 50;
    FlxColor colour = play.ratingColors.exists(rating) ? play.ratingColors[rating] : int(FlxColor::WHITE);
    text->setFormat(Paths::font("vcr.ttf"), 32, colour, "center", FlxTextBorderStyle::OUTLINE,
                    FlxColor::BLACK);
    text->borderSize = 1.25;
    text->scale.set(play.tempRatingScale, play.tempRatingScale);
    text->updateHitbox();
    if (ClientPrefs::ratingPosition == "HUD") text->camera = play.camHUD;
    play.noteDiffGroup->add(text);
    play.add(play.noteDiffGroup);

    // It slides down, waits two beats and fades.
    for (const Ref<FlxTween>& running : {play.noteDiffTween, play.diffTween2})
        if (running) running->cancel();
    play.diffTween2 = nullptr;
    double y = text->y;
    text->y -= 10;
    // The PopUp is gone by the time the slide ends, so the closure keeps the PlayState, the text
    // and the delay rather than `this`.
    Ref<PlayState> self = &play;
    Function fade = [self, text, delay = beats(2)] {
        self->diffTween2 =
            FlxTween::tween(text, {{"alpha", 0}}, 0.2, {{"ease", FlxEase::circOut}, {"startDelay", delay}});
    };
    play.noteDiffTween = FlxTween::tween(text, {{"y", y}}, 0.2, {{"onComplete", fade}});
}

} // namespace

void PlayState::popUpScore(Ref<Note> note) {
    // Early and late count alike: a note at 1000 hit at 1020 with a ratingOffset of 5 is 15 ms
    // off.
    double error = std::abs(note->strumTime - Conductor::songPosition + ClientPrefs::ratingOffset);
    vocals->volume = vocals2->volume = 1;
    Ref<Rating> earned = judge(*this, note, error);

    PopUp popUp(*this);
    popUp.removeLast();
    popUp.showComboLabel();
    popUp.showRating(*earned);
    // Shows play.combo as it stands, so a hit that is counted after this call is not yet in the
    // digits.
    popUp.showDigits();
    popUp.showError(error, earned->name);
}
