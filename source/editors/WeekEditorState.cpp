/*
 * Edits a week's record beside a picture of the story menu made from it. The widgets' callbacks
 * write to weekFile and then redraw the part that shows the change; reloadAllShit goes the other
 * way and fills widgets and picture from the record. weekFileName and loadedWeek are static,
 * because the freeplay page shares the file buttons and the saving and loading. A chosen file is
 * not applied at once: loadWeek leaves it in loadedWeek, and the page that is running takes it in
 * its next update.
 */
#include "editors/WeekEditorState.h"

#include "editors/MasterEditorMenu.h"
#include "editors/WeekEditorFreeplayState.h"
#include "editors/editor_files.h"
#include "editors/panel.h"
#include "menus/story_picture.h"
#include "platform/files/files.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/PlaySession.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

using flixel::addons::ui::FlxUIInputText;
using flixel::ui::FlxButton;

namespace files = platform::files;

namespace editors {

static constexpr char FOLDER[] = "weeks";

WeekEditorState::WeekEditorState(Record record)
    : weekFile{record.isNull() ? WeekData::createWeekFile() : record} {
    // A new week gets a new name. With a record given, as when coming back from the freeplay page,
    // the name in use is kept, since the record does not hold it.
    if (record.isNull()) weekFileName = "week1";
}

// ---- the picture ----

void WeekEditorState::create() {
    beginWork(weekFile);
    addTitle();
    addBand();
    addTracks();
    addEditorBox();
    // Needs the sprites, texts and widgets of all four steps above, as it writes to them.
    reloadAllShit();
    FlxG::mouse->visible = true;
    MusicBeatState::create();
}

void WeekEditorState::addTitle() {
    add(storyBackdrop());
    weekThing = add(make<MenuItem>(0, STORY_BAR + 396, weekFileName));
    weekThing->y += weekThing->height + 20;
    add(blackStrip(0, STORY_BAR));

    lock = add(make<FlxSprite>());
    lock->frames = Paths::getSparrowAtlas("campaign_menu_UI_assets");
    lock->animation->addByPrefix("lock", "lock");
    lock->animation->play("lock");
    lock->antialiasing = ClientPrefs::globalAntialiasing;

    missingFileText = add(makeText(0, 0, FlxG::width, "", {.size = 24, .border = 2}));
}

void WeekEditorState::addBand() {
    add(storyBand());
    // What is added later is drawn in front, so the background goes between the band and the
    // figures.
    bgSprite = add(make<FlxSprite>(0, STORY_BAR));
    bgSprite->antialiasing = ClientPrefs::globalAntialiasing;
    grpWeekCharacters = add(storyFigures());
}

void WeekEditorState::addTracks() {
    const Ref<FlxSprite> heading =
        add(make<FlxSprite>(FlxG::width * 0.07, STORY_BAR + 435, Paths::image("Menu_Tracks")));
    heading->antialiasing = ClientPrefs::globalAntialiasing;
    txtTracklist =
        add(makeText(FlxG::width * 0.05, heading->y + 60, 0, "", {.size = 32, .colour = 0xFFE55777}));
    txtWeekTitle = add(makeText(FlxG::width * 0.7, 10, 0, "", {.size = 32, .alignment = "right"}));
    txtWeekTitle->alpha = 0.7;
}

// ---- the panel ----

void WeekEditorState::addEditorBox() {
    constexpr int WIDTH = 250, HEIGHT = 375;
    UI_box = makePanel({"Week", "Other"}, FlxG::width - WIDTH, FlxG::height - HEIGHT, WIDTH, HEIGHT);
    addWeekUI();
    addOtherUI();
    add(UI_box);
    addFileButtons(*this, "Freeplay",
                   Function(this, [this] { switchState(make<WeekEditorFreeplayState>(weekFile)); }),
                   Function(this, [this] { saveWeek(weekFile); }), 70);
}

void WeekEditorState::addFileButtons(FlxState& page, const char* otherPage, Function open, Function save,
                                     int fromBottom) {
    constexpr int DISTANCE = 120;
    // Counts -1, 0, 1, which puts the three buttons 120 to the left of the centre, on it and 120
    // to the right.
    int place = -1;
    for (const Ref<FlxButton>& button :
         {make<FlxButton>(0, 0, "Load Week", [] { loadWeek(); }), make<FlxButton>(0, 0, otherPage, open),
          make<FlxButton>(0, 0, "Save Week", save)}) {
        button->setPosition((FlxG::width - button->width) / 2 + DISTANCE * place++,
                            FlxG::height - fromBottom);
        page.add(button);
    }
}

void WeekEditorState::addWeekUI() {
    PanelPage page(UI_box, "Week");
    auto field = [&page](double x, double y, int width, const char* label, Function onChange) {
        // Of the three character fields just the first has a label, which stands for all of them.
        if (label) page.text(x, y - 18, label);
        return page.field(x, y, width, "", onChange);
    };
    songsInputText = field(10, 30, 200, "Songs:", Function(this, [this](const String& names) {
                               songs.rename(weekFile, names);
                               updateText();
                           }));
    // Shared by the three fields: whichever one changes, all are read and the list is replaced
    // whole. The fields are made after this, which works because they are looked up when the
    // callback runs.
    const Function takeBand(this, [this] {
        weekFile.weekCharacters = {opponentInputText->text.trim(), boyfriendInputText->text.trim(),
                                   girlfriendInputText->text.trim()};
        updateText();
    });
    opponentInputText = field(10, 70, 70, "Characters:", takeBand);
    boyfriendInputText = field(85, 70, 70, nullptr, takeBand);
    girlfriendInputText = field(160, 70, 70, nullptr, takeBand);
    backgroundInputText = field(10, 110, 120, "Background Asset:", Function(this, [this](const String& name) {
                                    weekFile.weekBackground = name.trim();
                                    reloadBG();
                                }));
    displayNameInputText = field(10, 170, 200, "Display Name:", Function(this, [this](const String& name) {
                                     weekFile.storyName = name.trim();
                                     updateText();
                                 }));
    weekNameInputText =
        field(10, 230, 150, "Week Name (for Reset Score Menu):", Function(this, [this](const String& name) {
                  // Nothing in the picture shows this name, so nothing is drawn again.
                  weekFile.weekName = name.trim();
              }));
    weekFileInputText = field(10, 270, 100, "Week File:", Function(this, [this](const String& name) {
                                  // Changes the name to save under and the title picture looked
                                  // for, but not the record.
                                  weekFileName = name.trim();
                                  reloadWeekThing();
                              }));
    hideCheckbox = page.checkBox(10, 310, "Hide Week from Story Mode?", false,
                                 Function(this, [this](bool checked) { weekFile.hideStoryMode = checked; }));
}

void WeekEditorState::addOtherUI() {
    PanelPage page(UI_box, "Other");
    lockedCheckbox = page.checkBox(10, 30, "Week starts Locked", false, Function(this, [this](bool checked) {
                                       // The box asks the opposite of what the record holds:
                                       // ticked means startUnlocked is false.
                                       weekFile.startUnlocked = !checked;
                                       showLock();
                                   }));
    hiddenUntilUnlockCheckbox =
        page.checkBox(10, 55, "Hidden until Unlocked", false,
                      Function(this, [this](bool checked) { weekFile.hiddenUntilUnlocked = checked; }), 110);
    page.text(10, 78, "Week File name of the Week you have\nto finish for Unlocking:");
    weekBeforeInputText = page.field(
        10, 110, 100, "", Function(this, [this](const String& name) { weekFile.weekBefore = name.trim(); }));
    page.text(10, 150, "Difficulties:");
    difficultiesInputText =
        page.field(10, 170, 200, "",
                   Function(this, [this](const String& names) { weekFile.difficulties = names.trim(); }));
    page.text(10, 190, "Default difficulties are \"Easy, Normal, Hard\"\nwithout quotes.");
}

// ---- what is shown ----

void WeekEditorState::reloadAllShit() {
    // Renaming goes through this object, so it is made anew whenever another record is taken.
    songs = WeekSongs(weekFile);
    songsInputText->text = WeekSongs::namesOf(weekFile);
    backgroundInputText->text = weekFile.weekBackground;
    displayNameInputText->text = weekFile.storyName;
    weekNameInputText->text = weekFile.weekName;
    const Ref<FlxUIInputText> names[] = {opponentInputText, boyfriendInputText, girlfriendInputText};
    for (int i = 0; i < int(std::size(names)); ++i) {
        const String name = weekFile.weekCharacters[i];
        // A place without a character may be null in the record; the field shows it as empty text.
        names[i]->text = name.isNull() ? "" : name;
    }
    weekBeforeInputText->text = weekFile.weekBefore;
    difficultiesInputText->text = weekFile.difficulties;
    hideCheckbox->checked = weekFile.hideStoryMode;
    lockedCheckbox->checked = !weekFile.startUnlocked;
    hiddenUntilUnlockCheckbox->checked = weekFile.hiddenUntilUnlocked;
    // The steps from here on read some of the widgets, such as lockedCheckbox, so they come after
    // the values are set.
    showLock();
    reloadBG();
    showFileName();
    updateText();
}

// Only a locked week can be hidden for that.
void WeekEditorState::showLock() {
    lock->visible = lockedCheckbox->checked;
    // Just the look changes. The flag in the record stays, and counts again when the week is
    // locked.
    hiddenUntilUnlockCheckbox->alpha = lock->visible ? 1 : 0.4;
}

void WeekEditorState::updateText() {
    for (int i = 0; i < grpWeekCharacters->length; ++i)
        grpWeekCharacters->at(i)->changeCharacter(weekFile.weekCharacters[i]);
    String names = "";
    for (const WeekSong& song : weekFile.songs) names = names + song.name + "\n";
    txtTracklist->text = names.toUpperCase();
    // The text has to be set before this, as its width decides where it goes. Centred and then
    // moved left by 0.35 of the screen, its middle is at 0.15: on a screen 1280 wide, 640 - 448 =
    // 192.
    txtTracklist->screenCenter(FlxAxes::X);
    txtTracklist->x -= FlxG::width * 0.35;
    txtWeekTitle->text = weekFile.storyName.toUpperCase();
    // Placed anew for each text, so that it ends 10 before the right edge however long it is.
    txtWeekTitle->x = FlxG::width - (txtWeekTitle->width + 10);
}

static bool isThere(const String& picture) { return Paths::finds("images/" + picture + ".png", "IMAGE"); }

void WeekEditorState::reloadBG() {
    const String picture = "menubackgrounds/menu_" + weekFile.weekBackground;
    // An empty name means no background. A picture that is missing, as while a name is half typed,
    // hides the sprite and is not asked for.
    bgSprite->visible = !weekFile.weekBackground.isEmpty() && isThere(picture);
    if (bgSprite->visible) bgSprite->loadGraphic(Paths::image(picture));
}

void WeekEditorState::showFileName() {
    // The field is set first because reloadWeekThing takes the name from it, not from
    // weekFileName.
    weekFileInputText->text = weekFileName;
    reloadWeekThing();
}

void WeekEditorState::reloadWeekThing() {
    const String name = weekFileInputText->text.trim(), picture = "storymenu/" + name;
    weekThing->visible = !name.isEmpty() && isThere(picture);
    // Either the title or the message is seen. The message gives the path that was tried, so the
    // maker of the week knows where to put the picture.
    missingFileText->visible = !weekThing->visible;
    if (weekThing->visible) weekThing->loadGraphic(Paths::image(picture));
    else missingFileText->text = "MISSING FILE: images/" + picture + ".png";
    // After the new picture is loaded, since both the centring and the place of the lock depend on
    // its width.
    recalculateStuffPosition();
    DiscordClient::changePresence("Week Editor", "Editting: " + weekFileName);
}

void WeekEditorState::recalculateStuffPosition() {
    weekThing->screenCenter(FlxAxes::X);
    lock->x = weekThing->x + weekThing->width + 10;
}

// ---- changes ----

void WeekEditorState::update(double elapsed) {
    if (!loadedWeek.isNull()) {
        // Emptied as it is taken, so a loaded week is applied once and later changes are not
        // overwritten in the next frame.
        weekFile = WeekDefinition{std::exchange(loadedWeek, nullptr)};
        reloadAllShit();
    }
    if ((*FlxG::keys->justPressed)["ESCAPE"]) MasterEditorMenu::returnFromEditor();
    MusicBeatState::update(elapsed);
    // After the update of the members, so that lock and message follow the place the title has in
    // this frame.
    lock->y = weekThing->y;
    missingFileText->y = weekThing->y + 36;
}

// ---- files ----

// Of several weeks with one name the menus show one: the game's before a mod's.
static void tellWhenAnotherShows(const String& name, const String& path) {
    // The list is read again so that it includes the file just written.
    WeekData::reloadWeekFiles(PlaySession::isStoryMode);
    const Ref<WeekData> shown = WeekData::weeksLoaded[name];
    // Full paths are compared, because one file can be written in several ways. When the list has
    // no week of that name, or it is this very file, there is nothing to tell.
    if (!shown || files::fullPath(shown->path.view()) == files::fullPath(path.view())) return;
    const String whose = shown->folder.isEmpty() ? "its own" : shown->folder + "'s";
    tell("Saved, but the game shows " + whose + " " + name + ". Take another name");
}

void WeekEditorState::saveWeek(Record weekFile) {
    saveWork(weekFile, FOLDER, fileNameFor(weekFileName, "week1"),
             [](const String& name, const String& path) {
                 // The name the file was saved under may differ from the one asked for, so it is
                 // taken over for the next save.
                 weekFileName = name;
                 // Saving also works from the freeplay page, which has no field for the name;
                 // there the cast gives null.
                 if (const Ref<WeekEditorState> page = cast<WeekEditorState>(FlxG::state))
                     page->showFileName();
                 tellWhenAnotherShows(name, path);
             });
}

void WeekEditorState::loadWeek() {
    chooseFile(FOLDER, [](const Record& record, const String& name) {
        // A record that lacks any of these is refused before the name or loadedWeek changes, so
        // the week being edited stays.
        if (record["weekCharacters"].isNull() || record["weekName"].isNull() ||
            !WeekSongs::complete(WeekDefinition{record}))
            return false;
        // Set along with the record, so that reloadAllShit finds the new name when it shows the
        // week.
        weekFileName = name;
        loadedWeek = record;
        return true;
    });
}

} // namespace editors
