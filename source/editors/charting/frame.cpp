/*
 * Runs one frame of the editor: it bounds the music, turns to the section the music has reached,
 * takes mouse and keys, then shows the position and sounds the notes just passed.
 * keepMusicWithinSong() copies the music's time into Conductor::songPosition, which the later
 * steps read. Notes and metronome compare it with lastConductorPos, so that is set after both have
 * run. shownEntries and curRenderedNotes are walked with one index and must stay in the same
 * order.
 */
#include "editors/ChartingState.h"
#include "settings/Paths.h"
#include "song/Conductor.h"

#include <numbers>

namespace editors {

void ChartingState::update(double elapsed) {
    updateTracks();
    keepMusicWithinSong();
    turnPage();
    followMouse();
    // Leaving ends the frame here, so neither the keys nor the base class's update run for a state
    // that is on its way out.
    if ((*FlxG::keys->justPressed)["BACKSPACE"]) return leave();
    takeKeys(elapsed);
    // Keys and wheel may have moved the music, so its time is bounded and copied again before
    // anything is shown or sounded.
    keepMusicWithinSong();
    changeSpeed();
    showPosition();
    playNotes(elapsed);
    playMetronome();
    lastConductorPos = Conductor::songPosition;
    MusicBeatState::update(elapsed);
}

// ---- the position ----

void ChartingState::keepMusicWithinSong() {
    const Ref<FlxSound> music = FlxG::sound->music;
    if (music->time < 0) moveMusic(0);
    else if (music->time > music->length) changeSection();
    // Read from the music again after the correction above, not from a value taken before it.
    Conductor::songPosition = music->time;
    strumLineUpdateY();
    // The camera follows the line, so the line has to be placed first.
    camPos->y = strumLine->y;
}

void ChartingState::turnPage() {
    if (disableAutoScrolling->checked) return;
    // Both limits lie a little early, so that a time just short of a border through rounding
    // counts as beyond it. In a section without beats both are equal, and the music must get
    // ROUNDING past the true start before the page turns. One call turns one section at most; a
    // longer jump takes several frames.
    const double start = sectionStartTime() - SectionTimes::ROUNDING,
                 end = sectionStartTime(1) - SectionTimes::ROUNDING;
    const double time = Conductor::songPosition;
    // One without beats is left when the music moves on.
    if (time >= std::max(end, start + 2 * SectionTimes::ROUNDING)) {
        // Music that runs on behind the last section gets a new one, so there is a section to turn
        // to.
        if (curSec + 1 >= _song.notes.length) addSection();
        changeSection(curSec + 1, false);
    } else if (time < start && curSec > 0) {
        changeSection(curSec - 1, false);
    }
}

void ChartingState::showPosition() {
    const bool isPlaying = FlxG::sound->music->playing;
    quant->visible = strumLineNotes->visible = vortex;
    quant->animation->play("q", true, false, curQuant);
    for (const Ref<StrumNote>& receptor : strumLineNotes->all()) {
        receptor->y = strumLine->y;
        receptor->alpha = isPlaying ? 1 : 0.35;
    }
    // Rounds to hundredths of a second: 61234 ms becomes 61.23.
    auto seconds = [](double milliseconds) { return Value(FlxMath::roundDecimal(milliseconds / 1000, 2)); };
    bpmTxt->text = seconds(Conductor::songPosition).text() + " / " + seconds(FlxG::sound->music->length) +
                   "\nSection: " + curSec + "\n\nBeat: " + Value(curDecBeat).text().substr(0, 4) +
                   "\n\nStep: " + curStep + "\n\nBeat Snap: " + quantization + "th";
}

// ---- the mouse ----

void ChartingState::followMouse() {
    const double x = FlxG::mouse->x, y = FlxG::mouse->y;
    // The marker shows over the current section's grid alone, four rows to a beat. click() adds a
    // note only while it is visible, so this is also the limit for new notes.
    dummyArrow->visible = x > gridBG->x && x < gridBG->x + gridBG->width && y > gridBG->y &&
                          y < gridBG->y + getSectionBeats() * 4 * rowHeight();
    // At quantization 16 a cell is GRID_SIZE high, at 32 half of that, at 8 twice. SHIFT leaves y
    // unsnapped.
    const double cell = GRID_SIZE / (quantization / 16.0);
    dummyArrow->setPosition(std::floor(x / GRID_SIZE) * GRID_SIZE,
                            isHeld("SHIFT") ? y : std::floor(y / cell) * cell);
    if (FlxG::mouse->justPressed) click();
}

// What lies on top counts, and whatever lies at the very same place. At small zooms notes cover others.
Array<Array<>> ChartingState::entriesUnderMouse() const {
    Array<Array<>> found;
    double top = 0;
    for (const Ref<Note>& note : curRenderedNotes->all()) {
        if (!FlxG::mouse->overlaps(note)) continue;
        // The larger y wins. With notes at 40, 80 and 80 under the pointer, the second clears the
        // first and the third joins it, so two entries come back.
        if (found.length > 0 && note->y > top) found.clear();
        if (found.length > 0 && note->y < top) continue;
        found.push(entryOf(note));
        top = note->y;
    }
    return found;
}

void ChartingState::click() {
    title = _song.song;
    // Gathered before anything changes, because deleting or retyping an entry redraws the very
    // notes that are searched here.
    const Array<Array<>> found = entriesUnderMouse();
    if (found.length == 0 && dummyArrow->visible) addNote();
    for (const Array<>& entry : found) {
        if (isHeld("CONTROL")) select(entry);
        else if (isHeld("ALT")) setType(entry, currentType), select(entry); // which shows the note's type
        else deleteEntry(entry);
    }
}

// ---- notes that the music passes ----

FlxColor ChartingState::pulse(double elapsed) {
    colorSine += elapsed;
    // The factor swings between 0.4 and 1, which gives greys from 102 to 255, and repeats whenever
    // colorSine has grown by 2.
    const int grey = int(std::round((0.7 + std::sin(std::numbers::pi * colorSine) * 0.3) * 255));
    return FlxColor::fromRGB(grey, grey, grey);
}

void ChartingState::playNotes(double elapsed) {
    const Ref<FlxSound> music = FlxG::sound->music;
    bool hasSounded[4] = {};
    for (int i = 0; i < shownEntries.length; ++i) {
        const ChartNote entry{shownEntries[i]};
        const Ref<Note> note = curRenderedNotes->at(i);
        const bool isPast = note->strumTime <= Conductor::songPosition;
        note->alpha = isPast ? 0.4 : 1;
        note->color = entry == curSelectedNote ? pulse(elapsed) : FlxColor(FlxColor::WHITE);
        const int lane = isEvent(entry) ? -1 : entry.lane;
        // A note sounds in the one frame in which the music crosses it: after lastConductorPos, up
        // to and including songPosition. Events have lane -1 and drop out here.
        if (!isPast || note->strumTime <= lastConductorPos || !music->playing || lane < 0 || lane > 7)
            continue;

        const Ref<StrumNote> receptor = strumLineNotes->at(lane);
        receptor->playAnim("confirm", true);
        // Milliseconds of the song become seconds of real time: a hold of 500 at speed 2 gives
        // (0.5 + 0.15) / 2 = 0.325.
        receptor->resetAnim = (note->sustainLength / 1000 + 0.15) / playbackSpeed;
        // Lanes 1 and 5 share noteData 1, so two such notes in one frame give one sound. A note
        // whose side is switched off does not use up that turn.
        if (hasSounded[note->noteData] || !(note->mustPress ? playSoundBf : playSoundDad)->checked) continue;
        hasSounded[note->noteData] = true;
        const String sound = _song.player1 == "gf" ? "GF_"_s + (note->noteData + 1) : String("hitsound");
        FlxG::sound->play(Paths::sound(sound))->pan = lane < 4 ? -0.3 : 0.3;
    }
}

void ChartingState::playMetronome() {
    if (!metronome->checked) return;
    // At 120 beats a minute a beat lasts 500 ms. Going from 990 to 1010 changes the whole number
    // from 1 to 2 and ticks once; a jump over several beats also ticks once.
    const double beat = 60'000 / metronomeStepper->value, offset = metronomeOffsetStepper->value;
    if (std::floor((Conductor::songPosition + offset) / beat) !=
        std::floor((lastConductorPos + offset) / beat))
        FlxG::sound->play(Paths::sound("Metronome_Tick"));
}

} // namespace editors
