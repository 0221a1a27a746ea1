/*
 * Gathers the credits of the mods and of the game into one list to walk through. findRows fills
 * creditsStuff, and addRow makes a line of text for each entry, so creditsStuff and grpOptions
 * share their numbering; iconArray skips the headings and does not. changeSelection passes over
 * headings, recolours the backdrop and shows the description, while placeRows moves and fades the
 * rows in each frame.
 */
#include "menus/CreditsState.h"

#include "menus/MainMenuState.h"
#include "menus/menu_tools.h"
#include "platform/files/files.h"
#include "runtime/std/Std.h"
#include "settings/CoolUtil.h"
#include "settings/ModList.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "shell/DiscordClient.h"
#include "shell/project_page.h"
#include "widgets/game_text.h"

static const Array<Array<String>> GAME = {
    {"The Kavo team"},
    {"The keeper", "keeper", "Keeps the light on, the engine warm and the songs in tune", PROJECT_PAGE,
     "D97B2B"},
    {""},
    {"Letters"},
    {"Jany Belluz", "letters", "Fantasque Sans Mono, the letters of scores and descriptions", "", "1B79C9"},
    {"Mikhail Sharanda", "letters", "Manrope, the letters of the editors", "", "C42B54"},
    {"Steve Matteson", "letters", "Open Sans, for mods", "", "3A8F6B"},
    {"Frederic Cambus", "letters", "Spleen, the letters made of pixels", "", "7A4FC4"},
};

// ---- rows ----

// People may leave out what comes last.
static void complete(Array<String> row, const String& folder) {
    // A line with just a name and an icon gets an empty description, an empty link and white.
    // Field 5 is then set to the folder, whatever the line had there.
    static const Array<String> LEFT_OUT = {"", "", "", "", "FFFFFF"};
    for (int i = row.length; i < LEFT_OUT.length; ++i) row.push(LEFT_OUT[i]);
    row.set(LEFT_OUT.length, folder);
}

void CreditsState::pushModCreditsToList(String folder) {
    if (modsAdded.contains(folder)) return;
    // Noted before the file is looked for, so a folder without credits is not tried twice.
    modsAdded.push(folder);
    const String path = "mods/" + (folder.trim().isEmpty() ? ""_s : folder + "/") + "data/credits.txt";
    if (!platform::files::exists(path.view())) return;
    for (const String& line : readText(path).replace("\r", "").split("\n")) {
        // A backslash and an n typed in the file become a real line break. This comes after the
        // split into lines, so it does not cut a row in two.
        const Array<String> row = line.replace("\\n", "\n").split("::");
        if (row.length > 1) complete(row, folder);
        creditsStuff.push(row);
    }
    creditsStuff.push({""});
}

void CreditsState::findRows() {
    for (const ModListEntry& mod : readModListWithNewFolders())
        if (mod.isEnabled()) pushModCreditsToList(mod.folder);
    pushModCreditsToList("");
    creditsStuff = creditsStuff.concat(GAME);
}

bool CreditsState::unselectableCheck(int index) { return creditsStuff[index].length <= 1; }

void CreditsState::addRow(int index) {
    const Array<String> fields = creditsStuff[index];
    const bool isHeading = unselectableCheck(index);
    const Ref<Alphabet> row =
        grpOptions->add(make<Alphabet>(FlxG::width / 2, (FlxG::height - 120) / 2, fields[0], isHeading));
    row->isMenuItem = true;
    row->targetY = index;
    row->changeX = false;
    row->snapToPosition();
    if (isHeading) {
        row->alignment = Alignment::CENTERED;
        return;
    }
    // The icon is looked up in the mod that the row came from. Rows of GAME have five fields, so
    // their sixth is null and counts as no mod.
    Paths::currentModDirectory = fields[5].isNull() ? "" : fields[5];
    const Ref<AttachedSprite> icon = add(make<AttachedSprite>("credits/" + fields[1]));
    icon->xAdd = row->width + 10;
    icon->sprTracker = row;
    iconArray.push(icon);
    Paths::currentModDirectory = "";
    if (curSelected < 0) curSelected = index;
}

// ---- opening ----

void CreditsState::create() {
    DiscordClient::changePresence("In the Menus");
    persistentUpdate = true;
    bg = add(menuBackdrop());
    grpOptions = add(make<GroupOf<Alphabet>>());
    findRows();
    for (int i = 0; i < creditsStuff.length; ++i) addRow(i);
    addDescription();
    // Has to follow the rows: addRow takes curSelected from -1 to the first row that is not a
    // heading, and the colour is read from that row.
    bg->color = intendedColor = getCurrentBGColor().toInt();
    changeSelection();
    MusicBeatState::create();
}

void CreditsState::addDescription() {
    descBox = add(make<AttachedSprite>());
    descBox->makeGraphic(1, 1, FlxColor::BLACK);
    descBox->xAdd = descBox->yAdd = -10;
    descBox->alphaMult = descBox->alpha = 0.85;
    descText = add(makeText(50, FlxG::height + offsetThing - 25, FlxG::width - 100, "", {.size = 32}));
    descBox->sprTracker = descText;
}

// ---- choosing ----

Value CreditsState::getCurrentBGColor() {
    const String colour = creditsStuff[curSelected][4];
    // "D97B2B" becomes 0xFFD97B2B, which is opaque; a text that starts with 0x has to bring its
    // own alpha.
    return Std::parseInt(colour.startsWith("0x") ? colour : "0xFF" + colour);
}

void CreditsState::changeSelection(int change) {
    playMenuSound("scrollMenu", 0.4);
    int count = creditsStuff.length;
    auto move = [&](int rows) { curSelected = wrapRow(curSelected + rows, count); };
    // A change of 0 keeps the row, unless it is a heading, from which the search goes down. The
    // search ends because GAME has rows that can be selected.
    move(change);
    while (unselectableCheck(curSelected)) move(change < 0 ? -1 : 1);

    tint(bg, getCurrentBGColor().toInt(), intendedColor, colorTween);
    for (int i = 0; i < count; ++i) grpOptions->at(i)->targetY = i - curSelected;
    showDescription();
}

void CreditsState::showDescription() {
    descText->text = creditsStuff[curSelected][2];
    // On a screen 720 high, a text 40 high starts at 720 - 40 - 75 - 60 = 545 and slides 75 down
    // to 620.
    descText->y = FlxG::height - descText->height + offsetThing - 60;
    descBox->visible = !descText->text.isEmpty();
    if (moveTween) moveTween->cancel();
    moveTween = FlxTween::tween(descText, {{"y", descText->y + 75}}, 0.25, {{"ease", FlxEase::sineOut}});
    descBox->setGraphicSize(int(descText->width + 20), int(descText->height + 25));
    descBox->updateHitbox();
}

// ---- frames ----

void CreditsState::update(double elapsed) {
    if (FlxG::sound->music && FlxG::sound->music->volume < 0.7) FlxG::sound->music->volume += 0.5 * elapsed;
    if (!quitting) takeInput(elapsed);
    placeRows(elapsed);
    MusicBeatState::update(elapsed);
}

void CreditsState::takeInput(double elapsed) {
    if (const int rows = scrolledRows(*controls, holdTime, elapsed)) changeSelection(rows);
    const String link = creditsStuff[curSelected][3];
    if (controls->BACK) {
        quitting = true;
        if (colorTween) colorTween->cancel();
        playMenuSound("cancelMenu");
        switchState(make<MainMenuState>());
    } else if (controls->ACCEPT && link.length > 4) {
        CoolUtil::browserLoad(link);
    }
}

// The selected row stands in the middle, the others lean away from it, and leave the description free.
void CreditsState::placeRows(double elapsed) {
    // At 60 frames a second a row covers a fifth of what is left in each frame; the bound keeps a
    // long frame from overshooting.
    const double part = CoolUtil::boundTo(elapsed * 12, 0, 1);
    for (const Ref<Alphabet>& row : grpOptions->all()) {
        row->alpha = (row->bold || row->targetY == 0 ? 1 : 0.6) * row->endsAbove(descBox->y);
        if (row->bold) continue;
        // A row 3 places away aims for 200 - 120 = 80.
        const double target =
            row->targetY == 0 ? (FlxG::width - row->width) / 2 - 70 : 200 - 40 * std::abs(row->targetY);
        row->x += (target - row->x) * part;
    }
}
