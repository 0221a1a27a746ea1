/*
 * Builds the sprites and the text that a hit shows, places them and hands them to tweens that fade
 * them. removeLast() has to come before the show methods, since it clears what the previous hit
 * left in the fields of the screen. Each piece is made, scaled, placed and then shrunk, in that
 * order. staysInPlace chooses between pieces that fall by velocity and acceleration and pieces
 * that pop up where they are. The tweens run on after the PopUp, so their callbacks hold the
 * fields of the screen and not the object itself.
 */
#include "field/PopUp.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/Highscore.h"
#include "song/PlaySession.h"
#include "widgets/game_text.h"

void placePiece(FlxObject& piece, double x, double y, HitPiece which) {
    piece.screenCenter();
    // Replaces the x that screenCenter() has set, so only the vertical centring remains. In a
    // screen 1280 wide the line is at 448.
    piece.x = FlxG::width * 0.35 + x + ClientPrefs::comboOffset[which];
    piece.y += y - ClientPrefs::comboOffset[which + 1];
}

Map<String, int> usualRatingColors() {
    return {{"shit", int(0xFFFF0000)},
            {"bad", int(0xFFFF0000)},
            {"good", int(0xFF008000)},
            {"sick", int(0xFF00FFFF)},
            {"marv", int(0xFFFFFF00)}};
}

void fadeAway(FlxState& screen, const Ref<FlxSprite>& sprite, double duration, double delay) {
    // The callback holds its own reference, which keeps the sprite alive until the fade has ended.
    Function leave = Function(&screen, [&screen, sprite] {
        screen.remove(sprite, true);
        sprite->destroy();
    });
    FlxTween::tween(sprite, {{"alpha", 0}}, duration, {{"startDelay", delay}, {"onComplete", leave}});
}

// In seconds of real time: at 120 bpm crochet is 500 ms, so two beats take 1 s, or 0.5 s at a
// playback rate of 2.
static double beats(double count) { return Conductor::crochet / 1000 * count / PlaySession::playbackRate; }

double PopUp::usualScale() { return ClientPrefs::ratingScale; }
bool PopUp::playerWantsThemInPlace() { return ClientPrefs::dvJudges; }

void PopUp::place(FlxObject& piece, double x, double y, HitPiece which) const {
    placePiece(piece, x, y, which);
    if (look.worldPlace.isNull() || look.worldPlace.length == 0) return;
    // Takes back the offset that placePiece() has just applied and puts the place on the stage in
    // its stead.
    piece.x += look.worldPlace[0] - ClientPrefs::comboOffset[which];
    piece.y += look.worldPlace[1] + ClientPrefs::comboOffset[which + 1];
    // screenCenter() has moved the piece down by half of the extra height. In a window 920 high
    // that is 100, which goes off again here.
    piece.y -= (FlxG::height - 720) / 2.0; // taller windows show more of the same world
}

Ref<FlxSprite> PopUp::makePiece(const String& image) const {
    Ref<FlxSprite> piece = make<FlxSprite>();
    piece->loadGraphic(Paths::image(look.isPixelArt ? "pixelUI/" + image + "-pixel" : image));
    if (look.camera) piece->camera = look.camera;
    return piece;
}

void PopUp::shrink(FlxSprite& piece, double pixelSize, double size) const {
    // Sets the scale anew from the current width, and the height follows in proportion. Callers
    // that use look.scale must call updateHitbox() first, so that the width contains it: an image
    // 400 wide at scale 0.5 counts as 200 and ends up 140 wide with a size of 0.7.
    piece.setGraphicSize(
        wholeNumber(piece.width * (look.isPixelArt ? PlaySession::daPixelZoom * pixelSize : size)));
    piece.antialiasing = !look.isPixelArt && ClientPrefs::globalAntialiasing;
}

void PopUp::removeLast() {
    auto renew = [this](Ref<FlxTypedGroup>& group) {
        screen.remove(group, true);
        group->destroy();
        group = make<FlxTypedGroup>();
    };
    renew(noteDiffGroup);
    // Pieces that fall are left to their own fadeAway(). Only the timing error is replaced in both
    // styles.
    if (!staysInPlace) return;
    renew(numGroup);
    if (!lastRating) return;
    screen.remove(lastRating, true);
    lastRating->destroy();
}

Ref<FlxSprite> PopUp::showComboLabel() {
    Ref<FlxSprite> label = makePiece("combo");
    placePiece(*label, 0, 60, ratingOfHit);
    label->velocity.x = FlxG::random->int_(1, 10);
    if (!staysInPlace) {
        label->acceleration.y = 600;
        label->velocity.y = -150;
    }
    shrink(*label, 0.85, 0.7);
    screen.add(label);
    fadeAway(screen, label, 0.2 / PlaySession::playbackRate, beats(2));
    return label;
}

void PopUp::popInPlace() {
    lastRating = rating;
    // The tween of the previous rating would otherwise go on and, in brief looks, start its
    // shrinking later.
    if (ratingTween) ratingTween->cancel();
    const double x = rating->scale.x, y = rating->scale.y, jump = 1.2 * look.scale;
    rating->scale.set(x * jump, y * jump);
    // Takes the field of the screen by reference, so that the next hit can cancel the shrinking
    // too, and the rating by value, as the field may hold a newer one by then.
    const Function shrinkAway = Function(&screen, [&tween = ratingTween, rating = rating] {
        tween = FlxTween::tween(rating, {{"scale.x", 0}, {"scale.y", 0}}, 0.2,
                                {{"ease", FlxEase::quadIn}, {"startDelay", 0.6}});
    });
    ratingTween =
        FlxTween::tween(rating, {{"scale.x", x}, {"scale.y", y}}, 0.1,
                        {{"ease", FlxEase::quadOut}, {"onComplete", look.isBrief ? shrinkAway : Function()}});
}

void PopUp::showRating(const String& image) {
    rating = makePiece(image);
    rating->scale.set(look.scale, look.scale);
    rating->updateHitbox();
    place(*rating, -40, -60, ratingOfHit);
    shrink(*rating, 0.85, 0.7);
    // The scale has changed in shrink(), so the hitbox has to be fitted again.
    rating->updateHitbox();
    screen.add(rating);

    if (staysInPlace) {
        popInPlace();
    } else {
        rating->acceleration.y = 550;
        rating->velocity.set(-FlxG::random->int_(0, 10), -FlxG::random->int_(140, 175));
    }
    fadeAway(screen, rating, 0.2 / PlaySession::playbackRate, beats(staysInPlace && !look.isBrief ? 2 : 1));
}

void PopUp::showDigits(int combo) {
    if (staysInPlace) screen.add(numGroup);
    int position = 0;
    // Shows at least three digits and at most the last four: 7 becomes 007, 1234 stays, and 12345
    // shows 2345.
    for (int unit = combo >= 1000 ? 1000 : 100; unit > 0; unit /= 10, ++position) {
        const Ref<FlxSprite> digit = makePiece("num"_s + combo / unit % 10);
        digit->scale.set(look.scale, look.scale);
        digit->updateHitbox();
        place(*digit, 43 * position * look.scale - 90, 80, digitsOfHit);
        shrink(*digit, 1, 0.5);
        digit->updateHitbox();
        digit->visible = !ClientPrefs::hideHud;

        if (staysInPlace) {
            numGroup->add(digit);
            // The final place has to be read before the digit is lifted, since the tween brings it
            // back down to there.
            double y = digit->y;
            digit->y -= FlxG::random->int_(20, 30) * look.scale;
            FlxTween::tween(digit, {{"y", y}}, 0.2, {{"ease", FlxEase::circOut}});
        } else {
            screen.add(digit);
            digit->acceleration.y = FlxG::random->int_(200, 300);
            digit->velocity.set(FlxG::random->float_(-5, 5), -FlxG::random->int_(140, 160));
        }
        fadeAway(screen, digit, 0.2, beats(2));
    }
}

void PopUp::showError(double milliseconds, FlxColor colour) {
    constexpr double DARKEST = 0.4; // what is darker is lost in its own outline
    // Raises the lightness of dark colours to 0.4 and leaves brighter ones as they are.
    colour.lightness = std::max<double>(colour.lightness, DARKEST);
    const Ref<text::FlxText> text =
        makeText(0, 0, 0, Value(Highscore::floorDecimal(milliseconds, 2)).text() + " ms",
                 {.size = 32, .border = 1.25, .colour = colour});
    text->scrollFactor.set(1, 1);
    place(*text, 0, -29, errorOfHit);
    if (look.isPixelArt) text->y += 50; // its ratings hang lower
    text->scale.set(look.scale, look.scale);
    text->updateHitbox();
    if (look.camera) text->camera = look.camera;
    noteDiffGroup->add(text);
    screen.add(noteDiffGroup);

    // It slides down, waits two beats and fades.
    for (const Ref<FlxTween>& running : {noteDiffTween, diffTween2})
        if (running) running->cancel();
    // Cleared because the new fade is stored here only when the slide has ended.
    diffTween2 = nullptr;
    double y = text->y;
    text->y -= 10;
    // The delay is worked out now, at the tempo of the hit, and not when the slide ends.
    Function fade = Function(&screen, [&second = diffTween2, text, delay = look.isBrief ? 0.5 : beats(2)] {
        second =
            FlxTween::tween(text, {{"alpha", 0}}, 0.2, {{"ease", FlxEase::circOut}, {"startDelay", delay}});
    });
    noteDiffTween = FlxTween::tween(text, {{"y", y}}, 0.2, {{"onComplete", fade}});
}
