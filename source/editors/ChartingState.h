#pragma once

#include "editors/AttachedFlxText.h"
#include "editors/Waveform.h"
#include "editors/charting/ChartCopies.h"
#include "editors/panel.h"
#include "flixel/addons/display/FlxBackdrop.h"
#include "flixel/addons/ui/FlxUISlider.h"
#include "objects/HealthIcon.h"
#include "objects/Note.h"
#include "objects/StrumNote.h"
#include "screens/MusicBeatState.h"
#include "song/note_types.h"
#include "song/section_times.h"
#include "widgets/AttachedSprite.h"

namespace editors {

// The chart editor. It changes PlayState.SONG itself, a section at a time, on a grid with a column for events
// and one for each lane; a row is a step. Each concern has a source file of its own in charting/.
//
// Whatever changes the chart ends in reloadGridLayer(), which shows it as it is then, with every note in the section
// in which it is played; or in updateGrid() when only notes of the section on screen and events have changed.
class ChartingState : public MusicBeatState {
  public:
    ChartingState();

    inline static int GRID_SIZE = 40; // a cell of the grid, in pixels
    inline static Array<String>& noteTypeList = ::noteTypeList;

    // Kept from one visit to the next
    inline static int curSec = 0;                      // the section that is shown
    inline static int curQuant = 3, quantization = 16; // the snap: place in the list, notes in four beats
    inline static bool vortex = false;                 // notes are set with the keys 1 to 8
    inline static String lastSong = "";

    // ---- The chart ----
    ChartData _song{nullptr};
    String currentSongName; // of its folder
    double tempBpm = 0;
    Array<> curSelectedNote = nullptr; // a note or an entry of events, the chart's own; null: nothing
    int curEventSelected = 0;          // of the events in that entry
    int currentType = 0;               // of new notes
    Map<String, int> noteTypeMap;
    Map<int, String> noteTypeIntMap;

    Array<int> quantizations = {4, 8, 12, 16, 20, 24, 32, 48, 64, 96, 192};
    Array<double> zoomList = {0.25, 0.5, 1, 2, 3, 4, 6, 8, 12, 16, 24};
    int curZoom = 2;

    // ---- What is seen ----
    Ref<addons::display::FlxBackdrop> checker;
    Ref<GroupOf<FlxSprite>> gridLayer;
    Ref<FlxSprite> gridBG, nextGridBG;
    Ref<Waveform> waveformSprite;
    Ref<FlxSprite> strumLine; // where the music is
    Ref<AttachedSprite> quant;
    Ref<GroupOf<StrumNote>> strumLineNotes;
    Ref<FlxObject> camPos;
    int CAM_OFFSET = 360;
    Ref<FlxSprite> dummyArrow; // the cell under the mouse
    Ref<HealthIcon> leftIcon, rightIcon;
    Ref<GroupOf<Note>> curRenderedNotes, nextRenderedNotes;
    Ref<GroupOf<FlxSprite>> curRenderedSustains, nextRenderedSustains;
    Ref<GroupOf<AttachedFlxText>> curRenderedNoteType;
    Ref<text::FlxText> bpmTxt, zoomTxt;
    String text = "";
    double lastSecBeats = 0, lastSecBeatsNext = 0; // when the grid was made

    // ---- What is heard, beside the music ----
    Ref<FlxSound> vocals, vocals2;
    double playbackSpeed = 1;

    bool ignoreWarnings = false, mouseQuant = false;
    double lastConductorPos = 0, colorSine = 0;
    Array<> undos, redos; // nothing is recorded yet
    int curUndoIndex = 0, curRedoIndex = 0;

    // ---- The panel ----
    Ref<addons::ui::FlxUITabMenu> UI_box;
    // Song
    Ref<addons::ui::FlxUIInputText> UI_songTitle, noteSkinInputText, noteSplashesInputText;
    Ref<FlxUIDropDownMenuCustom> stageDropDown;
    // Section
    Ref<addons::ui::FlxUICheckBox> check_mustHitSection, check_gfSection, check_changeBPM, check_altAnim;
    Ref<addons::ui::FlxUICheckBox> check_notesSec, check_eventsSec; // what is pasted and cleared
    Ref<addons::ui::FlxUINumericStepper> stepperBeats, stepperSectionBPM, stepperCopy;
    Array<> notesCopied = nullptr; // notes, and [time, -1, events]
    int sectionToCopy = 0;         // where they come from
    // Note
    Ref<addons::ui::FlxUINumericStepper> stepperSusLength;
    Ref<addons::ui::FlxUIInputText> strumTimeInputText;
    Ref<FlxUIDropDownMenuCustom> noteTypeDropDown;
    // Events
    Array<Array<String>> eventStuff; // name and description
    Ref<FlxUIDropDownMenuCustom> eventDropDown;
    Ref<addons::ui::FlxUIInputText> value1InputText, value2InputText;
    Ref<text::FlxText> descText, selectedEventText;
    // Charting
    Ref<addons::ui::FlxUICheckBox> check_mute_inst, check_mute_vocals, check_mute_vocals2, check_vortex,
        check_warnings, playSoundBf, playSoundDad, metronome, mouseScrollingQuant, disableAutoScrolling,
        waveformUseInstrumental, waveformUseVoices;
    Ref<addons::ui::FlxUINumericStepper> metronomeStepper, metronomeOffsetStepper, instVolume, voicesVolume;
    Ref<addons::ui::FlxUISlider> sliderRate;

    // ---- creation.cpp ----
    void create() override;
    void openSubState(Ref<FlxSubState> sub) override;

    // ---- a file for each page of the panel ----
    void addSongUI();
    void addSectionUI();
    void addNoteUI();
    void addEventsUI();
    void addChartingUI();
    void updateSectionUI(); // of the section that is shown
    void updateNoteUI();    // of what is selected
    void changeEventSelected(int change = 0);
    void setAllLabelsOffset(Ref<ui::FlxButton> button, double x, double y);

    // ---- waveform.cpp ----
    void updateWaveform();

    // ---- files.cpp ----
    void saveLevel();
    void saveEvents();
    void autosaveSong();
    void loadJson(String song);
    int sortByTime(Array<> a, Array<> b) const;
    void destroy() override;

    // ---- frame.cpp ----
    void update(double elapsed) override;

    // ---- times.cpp: milliseconds, beats and pixels ----
    double sectionStartTime(int sectionOffset = 0) const; // from the section that is shown
    double getSectionBeats(int section = editors::ChartingState::curSec) const; // 4 for one that is missing
    int recalculateSteps(double timeOffset = 0);
    // From the top of the grid and the beginning of the section on. They count as if it had 16 steps.
    double getStrumTime(double y, bool applyZoom = true) const;
    double getYfromStrum(double time, bool applyZoom = true) const;
    double getYfromStrumNotes(double time, double beatCount) const;
    void strumLineUpdateY();

    // ---- grid.cpp ----
    void reloadGridLayer();
    void updateGrid();
    Ref<Note> setupNoteData(Array<> entry, bool isNextSection);
    Ref<FlxSprite> setupSusNote(Ref<Note> note);
    String getEventName(Array<ChartEvent> events) const;
    void updateZoom();

    // ---- icons.cpp ----
    void updateHeads();
    Array<> loadHealthIconFromCharacter(String character) const; // [icon, whether it has a winning face]

    // ---- audio.cpp ----
    void loadSong();

    // ---- notes.cpp ----
    void addNote(Value strumTime = nullptr, Value lane = nullptr,
                 Value type = nullptr); // null: as the mouse says
    void deleteNote(Ref<Note> note);
    void selectNote(Ref<Note> note);
    void changeNoteSustain(double milliseconds);
    void doANoteThing(double time, int lane, int type); // sets a note at the line, or takes it away
    void clearEvents();
    void undo();
    void redo() {}

    // ---- sections.cpp ----
    void addSection(double sectionBeats = 4);
    void changeSection(int section = 0,
                       bool updateMusic = true); // the first one when there is no such section
    void resetSection(bool songBeginning = false);

  protected:
    SongStep stepNow() const override;

  private:
    // creation.cpp
    String openChart(); // gives what is wrong with it
    void readPreferences();
    void addBackdrop();
    void addIcons();
    void makeRenderedGroups();
    void addStrumLine();
    void addPanel();
    void addHelp();
    Ref<text::FlxText> addInfo(double x, double y, const String& line);

    // note_types.cpp
    void listNoteTypes();
    void nameNoteTypes();
    static void dropEmptyType(ChartNote note);

    // times.cpp
    void mapTempo(); // after every change of tempos or lengths
    void changeTempo(const std::function<void()>& change);
    SongStep stepAt(double time) const;
    double yOf(double time, int section) const; // on the grid of this section or the next one
    double timeAt(double y) const;              // on that of this section
    double zoom() const { return zoomList[curZoom]; }
    double rowHeight() const { return GRID_SIZE * zoom(); }

    // grid.cpp
    bool hasNextSection() const; // before the music ends
    Ref<FlxSprite> makeGrid(double beats) const;
    void addLine(double x, double y, int width, int height, FlxColor colour);
    static bool isEvent(const Array<>& entry) { return entry[1].kind() == Value::Kind::Array; }
    Ref<Note> show(const Array<>& entry, bool isNextSection);
    void showSection(int section);
    void showEvents(int section);
    void addTypeLabel(const Ref<Note>& note);
    void addEventLabel(const Ref<Note>& marker);

    // audio.cpp
    void generateSong(bool isReady);
    void updateTracks();
    void startOver();
    void moveMusic(double time); // and pauses it
    void syncVoices();
    void togglePlaying();

    // notes.cpp
    Array<> entryOf(const Ref<Note>& note) const; // null for one that isn't of this section
    void deleteEntry(const Array<>& entry);
    bool isInView(const Array<>& entry) const;
    void select(const Array<>& entry);
    void dropUnseen();
    void setType(const Array<>& entry, int type); // events have none

    // frame.cpp
    void keepMusicWithinSong();
    void turnPage();
    void followMouse();
    void click();
    Array<Array<>> entriesUnderMouse() const;
    void showPosition();
    FlxColor pulse(double elapsed); // of what is selected
    void playNotes(double elapsed);
    void playMetronome();
    void changeSpeed();

    // keys.cpp
    static bool isHeld(const char* key) { return (*FlxG::keys->pressed)[key]; }
    void takeKeys(double elapsed);
    void testChart();
    void playChart();
    void leave();
    void changeZoom(int change);
    void changeSnap(int change);
    void scroll(double elapsed);
    double snappedTime(bool backward); // the snap before or after the present time
    void moveBySnap(bool backward);
    void setNotesByKeys();
    bool isStretching() const; // a hold, with the key of its lane
    void stretchHeldNote(double time);

    // sections.cpp
    ChartSection shownSection() const { return _song.notes[curSec]; }
    int reachSection(double time); // that is played then; there may be none yet
    // Of this one, to where they belong. `strictly`: by their times alone, so that another tempo can be taken back.
    void placeNotes(int section, bool strictly = false);

    // files.cpp
    bool hasTitleOfFile() const; // not when it was renamed, nor before it has a file
    String folder() const;       // of the song's charts
    String nameOfFile() const;
    void noteSaved(const String& name, const String& path, size_t state);
    void loadAutosave();
    String title; // when the chart was worked on last: another one may be typed to open that song
    void restartWith(const Record& song);

    // song_tab.cpp
    void reloadAudio();
    void loadEvents();
    void clearNotes();
    Function confirmed(Function action); // asks first

    // section_tab.cpp
    Array<ChartEvents> eventsOf(int section) const;
    void addCopies(int section, const Array<ChartNote>& notes, const Array<ChartEvents>& events,
                   double shift);
    void copySection();
    void pasteSection();
    void copyLastSection();
    void clearSection();
    size_t cleared = 0; // the chart's state after that, while there is a copy from before
    void changeLanes(int (*change)(int lane));
    void duetNotes();

    // events_tab.cpp
    void listEvents();
    ChartEvent newEvent() const;
    ChartEvent selectedEvent() const; // null when there is none
    void updateEventUI();
    void showEventName(const String& name);
    void chooseEvent(const String& name);
    void addEvent();
    void removeEvent();

    // charting_tab.cpp
    void chooseWaveform(const Ref<addons::ui::FlxUICheckBox>& other, const char* otherKey);
    void applyVolumes();

    Array<Ref<openfl::media::Sound>> tracks; // the music and two voices; null where there is none
    bool waitsForTracks = false;
    Array<Array<>> shownEntries; // of each note in curRenderedNotes
    SectionTimes times;
    ChartCopies copies;
};

} // namespace editors
