/*
 * Turns a hit into a judgement, score, accuracy and the text line. popUpScore measures the timing
 * error, judge books the result on the play state and the note, and RecalculateRating derives the
 * rating and combo label, then redraws the line through updateScore. Scripts get the raw counts
 * before they may veto the calculation, and the rating after it.
 */
#include "platform/numbers.h"
#include "play/PlayState.h"

#include "settings/ClientPrefs.h"
#include "song/Conductor.h"
#include "song/Highscore.h"

#include <algorithm>
#include <cmath>

static String gradeFor(double accuracy) {
    const Array<> grades = PlayState::ratingStuff;
    const int best = grades.length - 1;
    // Each entry holds a name and the accuracy below which it applies, so the entries must rise.
    // The last one needs no limit: it is taken for a full 1, and for whatever lies above all the
    // others.
    for (int i = 0; accuracy < 1 && i < best; ++i)
        if (const Array<> grade = grades[i].to<Array<>>(); accuracy < grade[1].toFloat())
            return grade[0].text();
    return grades[best].to<Array<>>()[0].text();
}

static String comboLabel(const PlayState& play) {
    // The worst thing that happened decides, so the order of the tests matters: 3 misses give
    // "SDCB" whatever was hit, and 200 sicks with a single good give "GFC".
    if (play.songMisses > 0) return play.songMisses < 10 ? "SDCB" : "Clear";
    if (play.bads > 0 || play.shits > 0) return "FC";
    if (play.goods > 0) return "GFC";
    return play.sicks > 0 || play.marvs > 0 ? "SFC" : "";
}

void PlayState::RecalculateRating(bool isMiss) {
    setOnLuas("score", songScore);
    setOnLuas("misses", songMisses);
    setOnLuas("hits", songHits);
    // A script that answers "stop" keeps this block from running. The values it has set itself, or
    // the earlier ones, are then shown and sent on below.
    if (callOnScripts("onRecalculateRating", {}, false)) {
        if (totalPlayed < 1) {
            ratingName = "?";
        } else {
            // totalNotesHit sums the ratingMod of the judgements: 9.5 over 10 played notes is
            // 0.95. The test above keeps the divisor from being zero.
            ratingPercent = std::clamp(totalNotesHit / totalPlayed, 0.0, 1.0);
            ratingName = gradeFor(ratingPercent);
        }
        ratingFC = comboLabel(*this);
    }
    updateScore(isMiss);
    setOnLuas("rating", ratingPercent);
    setOnLuas("ratingName", ratingName);
    setOnLuas("ratingFC", ratingFC);
}

// ---- judging a hit ----

static Ref<Rating> judge(PlayState& play, const Ref<Note>& note, double error) {
    Ref<Rating> earned = Conductor::judgeNote(note, error);
    play.totalNotesHit += earned->ratingMod;
    note->ratingMod = earned->ratingMod;
    note->rating = earned->name;
    if (!note->ratingDisabled) earned->increase();
    if (earned->noteSplash && !note->noteSplashDisabled) play.spawnNoteSplashOnNote(note);

    // From here on only unaided play counts: the note has its rating and splash by now, but score,
    // hits and accuracy stay as they are.
    if (play.practiceMode || play.cpuControlled) return earned;
    platform::add(play.songScore, earned->score);
    if (!note->ratingDisabled) {
        platform::add(play.songHits);
        platform::add(play.totalPlayed);
        play.RecalculateRating();
    }
    return earned;
}

void PlayState::popUpScore(Ref<Note> note) {
    // Song time is divided by the playback rate to get the time the player felt. A note at 1000
    // hit at 1030 with rate 1.5 is -20; an offset of 5 makes that -15, so the error is 15.
    const double error =
        std::abs((note->strumTime - Conductor::songPosition) / playbackRate + ClientPrefs::ratingOffset);
    vocals->volume = vocals2->volume = 1;
    const Ref<Rating> earned = judge(*this, note, error);

    PopUp popUp(*this, {.scale = tempRatingScale,
                        .isPixelArt = PlaySession::isPixelStage,
                        .camera = ClientPrefs::ratingPosition == "HUD" ? camHUD : nullptr,
                        .worldPlace = ClientPrefs::ratingPosition == "WORLD" ? worldRatingPos : nullptr});
    popUp.removeLast();
    comboSpr = popUp.showComboLabel();
    comboSpr->visible = showCombo && !ClientPrefs::hideHud;
    popUp.showRating(earned->image);
    rating->visible = showRating && !ClientPrefs::hideHud;
    if (showComboNum) popUp.showDigits(combo);
    if (!ClientPrefs::showMS) return;
    const bool isKnown = ratingColors.exists(earned->name);
    popUp.showError(error, isKnown ? ratingColors[earned->name] : int(FlxColor::WHITE));
}

// ---- the line under the health bar ----

static String scoreLine(const PlayState& play) {
    const bool isRated = play.ratingName != "?";
    const String accuracy =
        isRated ? Value(Highscore::floorDecimal(play.ratingPercent * 100, 2)).text() : "0";
    const String grade = isRated ? play.ratingName + " | " + play.ratingFC : play.ratingName;
    return "Score: "_s + play.songScore + " \\ Combo Breaks: " + play.songMisses +
           " \\ Accuracy: " + accuracy + "% [" + grade + "]";
}

static void stop(const Ref<FlxTween>& tween) {
    if (tween) tween->cancel();
}

// The line jumps a little and, for a miss, turns red.
static void bump(PlayState& play, bool isMiss) {
    constexpr double DURATION = 0.2;
    const Ref<PlayState> self = &play;
    // A tween still running from the last hit would pull at the same scale, so it goes first.
    stop(play.scoreTxtTween);
    const double size = isMiss ? 0.925 : 1.075;
    play.scoreTxt->scale.set(size, size);
    play.scoreTxtTween =
        FlxTween::tween(play.scoreTxt, {{"scale.x", 1}, {"scale.y", 1}}, DURATION,
                        {{"onComplete", Function([self] { self->scoreTxtTween = nullptr; })}});
    if (!isMiss) return;
    stop(play.scoreColTween);
    play.scoreTxt->color = FlxColor::RED;
    play.scoreColTween =
        FlxTween::color(play.scoreTxt, DURATION, FlxColor::RED, FlxColor::WHITE,
                        {{"onComplete", Function([self] { self->scoreColTween = nullptr; })}});
}

void PlayState::updateScore(bool isMiss, bool isQuiet) {
    if (!scoreTxt) return;
    if (cpuControlled) scoreTxt->text = "Botplay Enabled \\ Score Not Counted";
    else if (!isQuiet) scoreTxt->text = scoreLine(*this);
    if (isQuiet) return;
    if (ClientPrefs::scoreZoom && !cpuControlled) bump(*this, isMiss);
    callOnScripts("onUpdateScore", {isMiss});
}

bool PlayState::set_cpuControlled(bool on) {
    cpuControlled_ = on;
    // The quiet call only puts up the botplay text. It neither bumps the line nor calls the
    // scripts' hook.
    updateScore(false, true);
    return on;
}
