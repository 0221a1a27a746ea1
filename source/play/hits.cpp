/*
 * Settles what a hit or a miss does to health, score, combo, voices, animations and scripts.
 * Presses, holds and automatic play end in goodNoteHit or opponentNoteHit; a note that harms goes
 * from there through hurtPlayer to noteMiss. Flags on the note keep it from being settled twice,
 * and notes that aren't sustain pieces leave the field after the scripts have been told.
 * noteMissPress deals with a press that found no note.
 */
#include "platform/numbers.h"
#include "play/PlayState.h"

#include "field/PlayingField.h"
#include "field/receptors.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"

#include <algorithm>
#include <cmath>

static constexpr double HEY_SECONDS = 0.6;

static void bopReactiveIcon(HealthIcon& icon, const Note& note, const char* who) {
    if (!ClientPrefs::optimization && ClientPrefs::bopStyle == "REACTIVE" && !note.isSustainNote)
        icon.bopIcon(false, who);
}

// Forces the animation to start over, so repeated notes in a lane are each visible, and resets the
// hold time. A missing girlfriend is simply passed over.
static void sing(const Ref<Character>& singer, const String& animation) {
    if (!singer) return;
    singer->playAnim(animation, true);
    singer->holdTimer = 0;
}

static void greet(const Ref<Character>& character, const char* animation) {
    if (!character || !character->animOffsets.exists(animation)) return;
    character->playAnim(animation, true);
    character->specialAnim = true;
    character->heyTimer = HEY_SECONDS;
}

// With needsVoices2 the player's voice is in vocals2 and the opponent's, in vocals, goes on.
// Otherwise the one shared track falls silent until a hit restores it.
static void silencePlayer(PlayState& play) {
    (PlaySession::SONG.needsVoices2 ? play.vocals2 : play.vocals)->volume = 0;
}

// ---- hits ----

static void soundHit() {
    if (ClientPrefs::hitSounds == "OFF") return;
    const Ref<openfl::media::Sound> sound = Paths::sound("hitsounds/" + ClientPrefs::hitSounds.toLowerCase());
    FlxG::sound->play(sound, ClientPrefs::hitsoundVolume);
}

// A white dot where the note was, for players who look for their offset.
static void markPlace(PlayState& play, const Note& note) {
    constexpr int SIZE = 8;
    const Ref<FlxPoint> centre = note.getMidpoint();
    // Half the size is taken off on both axes, so the middle of the dot lies on the middle of the
    // note.
    const Ref<FlxSprite> mark = make<FlxSprite>(centre->x - SIZE / 2, centre->y - SIZE / 2);
    mark->makeGraphic(SIZE, SIZE);
    mark->scrollFactor.set();
    mark->camera = play.camHUD;
    play.add(mark);
    fadeAway(play, mark, 0.25, 1);
}

static void hurtPlayer(PlayState& play, const Ref<Note>& note) {
    play.noteMiss(note);
    if (!note->noteSplashDisabled && !note->isSustainNote) play.spawnNoteSplashOnNote(note);
    if (!note->noMissAnimation && note->noteType == "Hurt Note" &&
        play.boyfriend->animation->exists("hurt")) {
        // Comes after noteMiss, so that it replaces the miss animation started there.
        play.boyfriend->playAnim("hurt", true);
        play.boyfriend->specialAnim = true;
    }
    // Sustain pieces stay on the field, and this mark makes goodNoteHit return early when the key
    // is still held.
    note->wasGoodHit = true;
    if (!note->isSustainNote) PlayingField(play).discard(note);
}

void PlayState::goodNoteHit(Ref<Note> note) {
    bopReactiveIcon(*iconP1, *note, "bf");
    if (note->wasGoodHit) return;
    // Automatic play leaves such notes alone, and it does so before the line that would hurt the
    // player.
    if (cpuControlled && (note->ignoreNote || note->hitCausesMiss)) return;
    if (note->hitCausesMiss) return hurtPlayer(*this, note);

    if (!note->isSustainNote) {
        if (!cpuControlled && !note->hitsoundDisabled) soundHit();
        if (!cpuControlled && ClientPrefs::showNoteTimeHitbox) markPlace(*this, *note);
        // Stops at 9999: from there min gives 9998, and adding 1 leads back to the same number.
        combo = std::min(combo, 9998) + 1;
        popUpScore(note);
    }
    // Applies to sustain pieces too, which add nothing to combo or score. PlayState::update limits
    // the sum.
    health += note->hitHealth * healthGain;

    const int lane = std::abs(note->noteData);
    if (!note->noAnimation) {
        sing(note->gfNote ? gf : Ref<Character>(boyfriend), singAnimations[lane] + note->animSuffix);
        if (note->noteType == "Hey!") {
            greet(boyfriend, "hey");
            greet(gf, "cheer");
        }
    }
    // Automatic play has no key release to end the flash, so it gets a time. For a player the
    // confirm animation stays until releaseLane resets the receptor.
    if (cpuControlled) StrumPlayAnim(false, lane, flashOf(*note));
    else if (const Ref<StrumNote> receptor = playerStrums->at(lane)) receptor->playAnim("confirm", true);

    note->wasGoodHit = true;
    vocals->volume = vocals2->volume = 1;
    // Scripts are told while the note is still on the field; discard must stay behind this.
    callNoteHooks({"goodNoteHit", "noteHit"}, note);
    if (!note->isSustainNote) PlayingField(*this).discard(note);
}

void PlayState::opponentNoteHit(Ref<Note> note) {
    bopReactiveIcon(*iconP2, *note, "dad");
    const int lane = std::abs(note->noteData);
    // A greeting takes the place of singing. If the opponent has no such animation, the note is
    // sung as usual.
    if (note->noteType == "Hey!" && dad->animOffsets.exists("hey")) {
        greet(dad, "hey");
    } else if (!note->noAnimation) {
        const ChartSection section = PlaySession::SONG.notes[curSection];
        // The section may be null, which counts as no alternative. In a section of the girlfriend
        // the note's own suffix is used instead of "-alt".
        const bool isAlternative = !section.isNull() && section.altAnim && !section.gfSection;
        sing(note->gfNote ? gf : dad, singAnimations[lane] + (isAlternative ? "-alt" : note->animSuffix));
    }
    if (PlaySession::SONG.needsVoices) vocals->volume = 1;
    StrumPlayAnim(true, lane, flashOf(*note));
    // Read by playByItself, which would otherwise hit a sustain piece again in the next frame.
    note->hitByOpponent = true;
    callNoteHooks({"opponentNoteHit"}, note);
    if (!note->isSustainNote) PlayingField(*this).discard(note);
}

// ---- misses ----

void PlayState::noteMiss(Ref<Note> note) {
    // Copies that a chart has stacked on a missed note are no further misses.
    if (note->mustPress) PlayingField(*this).discardCopies(*note, 1);
    combo = 0;
    health -= note->missHealth * healthLoss;
    if (instakillOnMiss) {
        // The voice is cut before the forced death check, because the rest of the miss runs after
        // it.
        silencePlayer(*this);
        doDeathCheck(true);
    }
    platform::add(songMisses);
    silencePlayer(*this);
    // Practice mode spares the score, while misses, the total and the rating still change.
    if (!practiceMode) platform::add(songScore, -10);
    platform::add(totalPlayed);
    RecalculateRating(true);

    const Ref<Character> singer = note->gfNote ? gf : Ref<Character>(boyfriend);
    if (singer && !note->noMissAnimation && singer->hasMissAnimations)
        singer->playAnim(singAnimations[std::abs(note->noteData)] + "miss" + note->animSuffix, true);
    callNoteHooks({"noteMiss"}, note);
}

void PlayState::noteMissPress(int lane) {
    // With ghost tapping an empty press costs nothing, and scripts don't get noteMissPress either.
    if (ClientPrefs::ghostTapping) return;
    if (!boyfriend->stunned) {
        health -= 0.05 * healthLoss;
        if (instakillOnMiss) {
            silencePlayer(*this);
            doDeathCheck(true);
        }
        // Has to look at the combo before it is cleared: losing a combo of 6 makes her sad, losing
        // one of 5 doesn't.
        if (combo > 5 && gf && gf->animOffsets.exists("sad")) gf->playAnim("sad");
        combo = 0;
        if (!practiceMode) platform::add(songScore, -10);
        if (!endingSong) platform::add(songMisses);
        platform::add(totalPlayed);
        RecalculateRating(true);
        FlxG::sound->play(Paths::soundRandom("missnote", 1, 3), FlxG::random->float_(0.1, 0.2));
        if (boyfriend->hasMissAnimations) boyfriend->playAnim(singAnimations[std::abs(lane)] + "miss", true);
        silencePlayer(*this);
    }
    callOnScripts("noteMissPress", {lane});
}

// ---- receptors and splashes ----

void PlayState::StrumPlayAnim(bool isOpponent, int lane, double time) {
    // strumLineNotes holds the receptors of both sides, so the lane finds the opponent's receptor
    // just as long as that side was added first.
    flash((isOpponent ? strumLineNotes : playerStrums)->at(lane), time);
}

void PlayState::spawnNoteSplashOnNote(Ref<Note> note) {
    if (!ClientPrefs::noteSplashes || !note) return;
    // A lane without a receptor gets no splash, for there is no place to put it.
    if (const Ref<StrumNote> receptor = playerStrums->at(note->noteData))
        spawnNoteSplash(receptor->x, receptor->y, note->noteData, note);
}

void PlayState::spawnNoteSplash(double x, double y, int lane, Ref<Note> note) {
    splash(*grpNoteSplashes, x, y, lane, note);
}
