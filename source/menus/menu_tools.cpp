/*
 * Small helpers for menus: key tests, screen layouts, a help bar, colour fades, week locks and the
 * choice of difficulty, chart loading and text fitting. They keep no state of their own; what must
 * last between calls, such as a hold time or a running tween, belongs to the caller and is passed
 * by reference. offerDifficulties() also replaces the list shared through CoolUtil.
 */
#include "menus/menu_tools.h"

#include "menus/StoryMenuState.h"
#include "platform/files/files.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/Highscore.h"
#include "song/Song.h"
#include "song/WeekData.h"
#include "widgets/Notice.h"
#include "widgets/game_text.h"

bool isJustPressed(const char* key, const char* button) {
    const Ref<flixel::input::gamepad::FlxGamepad> pad = FlxG::gamepads->lastActive;
    return (*FlxG::keys->justPressed)[key] || (pad && (*pad->justPressed)[button]);
}

Record readScreenLayout(const String& file) {
    for (const String& path : {Paths::modFolders(file), "assets/" + file}) {
        // The mod's file goes first. If it is absent or gives a null record, the game's own is
        // tried, and then an empty record is returned.
        if (!platform::files::exists(path.view())) continue;
        if (Record layout = readRecord(path); !layout.isNull()) return layout;
    }
    return {};
}

Ref<FlxSpriteGroup> helpLine(const String& text, int size) {
    constexpr int MARGIN = 4, LEFT = 190; // the info display stands there
    Ref<FlxSpriteGroup> line = make<FlxSpriteGroup>();
    const Ref<flixel::text::FlxText> letters =
        makeText(LEFT, MARGIN, FlxG::width - LEFT - 8, text, {.size = size, .alignment = "right"});
    line->add(blackStrip(0, int(letters->height) + 2 * MARGIN, 0.9));
    line->add(letters);
    line->y = FlxG::height - line->height;
    line->scrollFactor.set(0, 0);
    return line;
}

int scrolledRows(Controls& controls, double& holdTime, double elapsed) {
    // Shift triples the steps, so 2 rows become 6.
    return KeyPair::upDown(controls).steps(holdTime, elapsed) * ((*FlxG::keys->pressed)["SHIFT"] ? 3 : 1);
}

void tint(const Ref<FlxSprite>& backdrop, FlxColor colour, FlxColor& intended, Ref<FlxTween>& running) {
    // Compares with the goal and not the present colour, so repeated calls during a fade don't
    // restart it.
    if (colour == intended) return;
    if (running) running->cancel();
    intended = colour;
    running = FlxTween::color(backdrop, 1, backdrop->color, colour);
}

bool isWeekLocked(const String& name) {
    const Ref<WeekData> week = WeekData::weeksLoaded[name];
    // A week that is unknown or names none before it counts as open.
    return week && !week->startUnlocked && !week->weekBefore.isEmpty() &&
           !StoryMenuState::weekCompleted[week->weekBefore];
}

int offerDifficulties(const WeekData& week, const String& lastChosen) {
    CoolUtil::difficulties = week.difficultyList();
    // The player's last choice wins over the default; if the week has neither, its first one is
    // taken.
    for (const String& name : {lastChosen, CoolUtil::defaultDifficulty})
        if (const int place = CoolUtil::difficulties.indexOf(name); place >= 0) return place;
    return 0;
}

Record loadChart(const String& song, int difficulty, Notice& notice, bool toEdit) {
    try {
        return toEdit ? Song::loadToEdit(song, difficulty) : Song::loadToPlay(song, difficulty);
    } catch (const Error& error) {
        notice.say(error.message);
        // The notice already tells the reason, so callers need only test for null.
        return nullptr;
    }
}

void fitText(flixel::text::FlxText& text, double width, double height, int smallest) {
    while (text.size > smallest && (text.width > width || text.height > height)) --text.size;
}
