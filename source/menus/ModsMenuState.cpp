/*
 * Shows the installed mods and edits their list. mods holds what is drawn and choices the [folder,
 * enabled] pairs that are saved; curSelected points into both, so whatever adds or moves a mod
 * must treat them alike. Buttons and keys run the same actions, which change the arrays in memory,
 * and saveTxt() writes them out on opening, on leaving and when the window closes. needaReset
 * remembers whether a mod that asks for a restart was affected; leave() then resets the game
 * instead of returning to the main menu.
 */
#include "menus/ModsMenuState.h"

#include "menus/FreeplayState.h"
#include "menus/MainMenuState.h"
#include "menus/TitleState.h"
#include "menus/menu_tools.h"
#include "platform/files/files.h"
#include "platform/graphics/pending_image.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"
#include "settings/CoolUtil.h"
#include "settings/ModList.h"
#include "settings/Paths.h"
#include "shell/DiscordClient.h"
#include "song/PlaySession.h"
#include "song/WeekData.h"
#include "widgets/game_text.h"

#include <cmath>

using flixel::ui::FlxButton;
using openfl::display::BitmapData;

// ---- opening ----

void ModsMenuState::create() {
    // Read before restCallbacks(), so that destroy() can put the earlier value back when the mods
    // do not begin anew.
    awakeBefore = ScriptCall::awakeSince;
    ScriptCall::restCallbacks();
    Paths::freeOldAssets();
    WeekData::setDirectoryFromWeek();
    DiscordClient::changePresence("In the Menus");
    persistentUpdate = true;
    bg = add(menuBackdrop());
    addNoModsText();
    addPanel();
    addMods();
    // Saves at once, so that the list on disk gains the folders just found and loses those that
    // addMods() left out.
    saveTxt();

    // curSelected is static and outlives the menu, while mods may have been removed since. It has
    // to be in range before mod() is used below.
    if (curSelected >= mods.length) curSelected = 0;
    bg->color = intendedColor = mods.length == 0 ? defaultColor : mod()->color;
    changeSelection();
    updatePosition();
    playMenuSound("scrollMenu");
    FlxG::mouse->visible = true;
    MusicBeatState::create();
}

void ModsMenuState::addNoModsText() {
    noModsTxt = add(makeText(0, 0, FlxG::width, "NO MODS INSTALLED\nPRESS BACK TO EXIT AND INSTALL A MOD",
                             {.size = 32, .border = 2}));
    noModsTxt->screenCenter();
    visibleWhenNoMods.push(noModsTxt);
}

void ModsMenuState::addPanel() {
    selector = add(make<AttachedSprite>());
    selector->xAdd = -205;
    selector->yAdd = -68;
    selector->alphaMult = 0.5;
    makeSelectorGraphic();
    visibleWhenHasMods.push(selector);

    buttonToggle = addButton(1120, "ON", 50, &ModsMenuState::toggle);
    buttonUp = addButton(1050, "/\\", 50, &ModsMenuState::moveUp);
    buttonDown = addButton(980, "\\/", 50, &ModsMenuState::moveDown);
    buttonTop = addButton(880, "TOP", 80, &ModsMenuState::moveToTop);
    buttonDisableAll = addButton(690, "DISABLE ALL", 170, &ModsMenuState::disableAll);
    buttonEnableAll = addButton(500, "ENABLE ALL", 170, &ModsMenuState::enableAll);
    buttonToggle->label->color = FlxColor::WHITE;

    descriptionTxt = add(makeText(148, 0, FlxG::width - 264, "", {.size = 32, .alignment = "left"}));
    visibleWhenHasMods.push(descriptionTxt);
    help = add(helpLine("ACCEPT switches the mod on and off / LEFT and RIGHT move it up and down"));
    visibleWhenHasMods.push(help);
}

Ref<FlxButton> ModsMenuState::addButton(double x, const char* text, int width,
                                        void (ModsMenuState::*action)()) {
    const Function click = Function(this, [this, action] {
        // The keys go through onClick as well, so this check and the sound hold for them too.
        if (ScriptRights::areLimited()) return;
        (this->*action)();
        playMenuSound("scrollMenu", 0.6);
    });
    // The buttons start at 0 and get their height from updatePosition(), 320 below the name of the
    // selected mod.
    Ref<FlxButton> button = add(make<FlxButton>(x, 0, text, click));
    button->setGraphicSize(width, 50);
    // Without this the area that takes clicks would keep the size of the unscaled picture.
    button->updateHitbox();
    button->label->setFormat(Paths::font("vcr.ttf"), 24, FlxColor::BLACK, "center");
    button->label->fieldWidth = width;
    // There is one offset for each state of the button; equal ones keep the text from shifting
    // when it is pressed.
    for (const Ref<FlxPoint>& offset : button->labelOffsets) offset->set(0, 10);
    buttonsArray.push(button);
    visibleWhenHasMods.push(button);
    return button;
}

// A dark panel with round corners and a gap between the name and what belongs to it.
void ModsMenuState::makeSelectorGraphic() {
    constexpr int WIDTH = 1100, HEIGHT = 450, GAP_TOP = 190, GAP = 5;
    const Ref<BitmapData> panel = make<BitmapData>(WIDTH, HEIGHT, true, FlxColor::BLACK);
    panel->fillRect(make<openfl::geom::Rectangle>(0, GAP_TOP, WIDTH, GAP), FlxColor::TRANSPARENT);
    for (int y = 0; y < cornerSize; ++y)
        for (int x = 0; x < cornerSize; ++x) {
            // Measures from the middle of the pixel to the centre of the corner's circle. With a
            // cornerSize of 11, pixel 0, 0 is about 14.8 away and is cut, while pixel 10, 10 is
            // about 0.7 away and stays.
            if (std::hypot(cornerSize - x - 0.5, cornerSize - y - 0.5) <= cornerSize) continue;
            // One test serves the four corners by mirroring: what is cut in column 0 is cut in
            // column 1099 too.
            for (const int right : {x, WIDTH - 1 - x})
                for (const int down : {y, HEIGHT - 1 - y})
                    panel->setPixel32(right, down, FlxColor::TRANSPARENT);
        }
    selector->loadGraphic(panel);
}

// ---- the list ----

Array<Array<>> ModsMenuState::get_modsList() const {
    Array<Array<>> copy;
    // The entries are copied as well. A copy of the outer array alone would share them, and
    // changes to it would reach choices.
    for (const Array<>& entry : choices) copy.push(entry.copy());
    return copy;
}

void ModsMenuState::addMods() {
    for (const ModListEntry& entry : readModListWithNewFolders()) {
        // A folder that is listed but no longer there is skipped, and the next saveTxt() drops it
        // from the list.
        if (!platform::files::isDirectory(("mods/" + entry.folder).view())) continue;
        choices.push({entry.folder, entry.isEnabled()});
        addMod(entry.folder);
    }
}

void ModsMenuState::addMod(const String& folder) {
    constexpr double WIDEST = 840;
    constexpr int ICON = 150, LARGEST = 4096;
    const Ref<ModMetadata> added = make<ModMetadata>(folder);
    mods.push(added);
    added->alphabet = add(make<Alphabet>(0, 0, added->name, true));
    // Long names shrink to fit: one 1680 wide gets a scale of 0.5. Shorter ones keep their size,
    // and the inner max avoids dividing by zero when the name is empty.
    added->alphabet->scaleX = added->alphabet->scaleY =
        std::min(1., WIDEST / std::max(1., added->alphabet->width));
    added->alphabet->x = 310;

    added->icon = add(make<AttachedSprite>());
    const std::string picture = "mods/" + folder.std() + "/pack.png";
    std::optional<platform::PendingImage> frames;
    if (platform::files::exists(picture)) frames = platform::PendingImage::load(picture, LARGEST);
    // A picture that is absent, did not load or is smaller than one tile gives way to the
    // "unknownMod" icon.
    if (frames && frames->width >= ICON && frames->height >= ICON) {
        // The picture is a sheet of square tiles: 450 by 300 gives 3 * 2 = 6 frames, and a rest at
        // the edges does not count. This is worked out before the picture is moved into the
        // bitmap.
        const int count = frames->width / ICON * (frames->height / ICON);
        added->icon->loadGraphic(make<BitmapData>(std::move(*frames)), true, ICON, ICON);
        added->icon->animation->add("icon", CoolUtil::numberArray(count), 10);
        added->icon->animation->play("icon");
    } else {
        added->icon->loadGraphic(Paths::image("unknownMod"));
    }
    added->icon->sprTracker = added->alphabet;
    added->icon->xAdd = -added->icon->width - 30;
    added->icon->yAdd = -45;
}

void ModsMenuState::saveTxt() {
    std::vector<ModListEntry> entries;
    for (const Array<>& entry : choices) entries.push_back({entry[0].text(), entry[1].toBool() ? "1" : "0"});
    // A failed write does not stop the menu: the reason is left in PlaySession::notice, and
    // choices keep what the player set.
    if (const String problem = writeModList(entries); !problem.isNull())
        PlaySession::notice = "The mods stay as they were. " + problem;
    Paths::pushGlobalMods();
}

// ---- choosing ----

void ModsMenuState::changeSelection(int change) {
    const int count = mods.length;
    for (const Ref<FlxSprite>& object : visibleWhenHasMods) object->visible = count > 0;
    for (const Ref<FlxSprite>& object : visibleWhenNoMods) object->visible = count == 0;
    // Without mods there is nothing to select, and mod() would reach into an empty array.
    if (count == 0) return;
    curSelected = wrapRow(curSelected + change, count);

    tint(bg, mod()->color, intendedColor, colorTween);
    for (const Ref<ModMetadata>& other : mods) other->alphabet->alpha = other == mod() ? 1 : 0.6;
    selector->sprTracker = mod()->alphabet;
    descriptionTxt->text = mod()->description + (mod()->restart ? " (This Mod will restart the game!)" : "");
    // Back to full size first, so that a size fitted to the last description does not carry over
    // to this one.
    descriptionTxt->size = 32;
    fitText(*descriptionTxt, descriptionTxt->fieldWidth, 150, 12);
    bringToFront();
    updateButtonToggle();
}

void ModsMenuState::bringToFront() {
    Array<Ref<FlxSprite>> inFront = {selector, descriptionTxt, mod()->alphabet, mod()->icon};
    for (const Ref<FlxButton>& button : buttonsArray) inFront.push(button);
    inFront.push(help);
    for (const Ref<FlxSprite>& object : inFront) {
        // Drawing follows the order of adding, so taking each object out and adding it again puts
        // the panel lowest and the help on top. The true closes the gap in the group; otherwise
        // add() would fill the empty slot and the object would stay where it was.
        remove(object, true);
        add(object);
    }
}

void ModsMenuState::updateButtonToggle() {
    const bool isEnabled = choices[curSelected][1].toBool();
    buttonToggle->label->text = isEnabled ? "ON" : "OFF";
    buttonToggle->color = isEnabled ? 0xFF008000 : 0xFFFF0000;
}

void ModsMenuState::toggle() {
    needaReset |= mod()->restart;
    Array<> entry = choices[curSelected];
    // entry refers to the same array as the one in choices, so this changes the list itself.
    entry.set(1, !entry[1].toBool());
    updateButtonToggle();
}

void ModsMenuState::switchAll(bool enabled) {
    for (Array<> entry : choices) entry.set(1, enabled);
    for (const Ref<ModMetadata>& mod : mods) needaReset |= mod->restart;
    updateButtonToggle();
}

// ---- putting in order ----

template <class T> static void move(Array<T>& list, int from, int to) {
    T moved = list[from];
    list.splice(from, 1);
    // The place counts in the list without the moved element: taking a from 0 to 2 in a, b, c
    // gives b, c, a.
    list.insert(to, moved);
}

void ModsMenuState::moveMod(int change, bool skipResetCheck) {
    const int count = mods.length;
    // Checked here again because moveMod() is public and can be called without a button.
    if (count < 2 || ScriptRights::areLimited()) return;
    // Read before the move, while mods[0] is still the mod that was on top.
    const bool restarts = mods[0]->restart || mod()->restart;
    const int place = wrapRow(curSelected + change, count);
    move(mods, curSelected, place);
    move(choices, curSelected, place);
    // Takes the same step round the list as place did, so the selection stays on the moved mod.
    changeSelection(change);
    if (!skipResetCheck) needaReset |= restarts;
}

void ModsMenuState::moveToTop() {
    needaReset |= mods[0]->restart || mod()->restart;
    // Moves step by step, so the mods it passes keep their order. The steps are counted
    // beforehand, so the loop ends even where moveMod() returns without moving.
    for (int steps = curSelected; steps > 0; --steps) moveMod(-1, true);
}

// ---- frames ----

void ModsMenuState::updatePosition(double elapsed) {
    constexpr int ROW = 225;
    const double part = elapsed == -1 ? 1 : CoolUtil::boundTo(elapsed * 12, 0, 1);
    for (int i = 0; i < mods.length; ++i) {
        // The selected name rests at 200 on a screen 720 high, and those after it leave one more
        // row free for its panel. With the second of three selected, the names go to -25, 200 and
        // 650.
        const int target = (i - curSelected + (i > curSelected)) * ROW + 200 + (FlxG::height - 720) / 2;
        const Ref<Alphabet> name = mods[i]->alphabet;
        name->y += (target - name->y) * part;
    }
    if (mods.length == 0) return;
    // Set after the names have moved, so that text and buttons keep up with the selected one in
    // the same frame.
    descriptionTxt->y = mod()->alphabet->y + 160;
    for (const Ref<FlxButton>& button : buttonsArray) button->y = mod()->alphabet->y + 320;
}

void ModsMenuState::update(double elapsed) {
    if (noModsTxt->visible) {
        noModsSine += 180 * elapsed;
        // The text fades out and back in within one second. In the next the sine is negative and
        // the alpha, limited to 1, stays full.
        noModsTxt->alpha = 1 - std::sin(M_PI * noModsSine / 180);
    }
    if (!isLeaving) takeInput();
    updatePosition(elapsed);
    MusicBeatState::update(elapsed);
}

void ModsMenuState::takeInput() {
    if (canExit && controls->BACK) return leave();
    for (auto [isPressed, change] : {std::pair{controls->UI_UP_P, -1}, std::pair{controls->UI_DOWN_P, 1}}) {
        if (!isPressed) continue;
        changeSelection(change);
        playMenuSound("scrollMenu");
    }
    // Going back works without mods; the keys below need a selected one.
    if (mods.length == 0) return;
    if (controls->ACCEPT) buttonToggle->onClick();
    if (controls->UI_LEFT_P) buttonUp->onClick();
    if (controls->UI_RIGHT_P) buttonDown->onClick();
}

void ModsMenuState::leave() {
    isLeaving = true;
    Paths::areModsOut = false;
    if (colorTween) colorTween->cancel();
    playMenuSound("cancelMenu");
    FlxG::mouse->visible = false;
    // Comes before both ways out, as the changes so far exist only in memory.
    saveTxt();
    needaReset ? restartGame() : switchState(make<MainMenuState>());
}

void ModsMenuState::destroy() {
    // Where mods begin anew, their scripts do as well.
    if (!needaReset && !Paths::areModsOut) ScriptCall::awakeSince = awakeBefore;
    MusicBeatState::destroy();
}

void ModsMenuState::restartGame() {
    // Static fields survive resetGame(), so they are put back by hand, as is vocals below.
    TitleState::initialized = TitleState::closedState = false;
    if (FlxG::sound->music) FlxG::sound->music->fadeOut(0.3);
    if (FreeplayState::vocals) FreeplayState::vocals->fadeOut(0.3);
    FreeplayState::vocals = nullptr;
    // The reset is handed over as a callback and waits for half a second of fading, by which time
    // the sounds, with 0.3 seconds, are silent.
    FlxG::camera->fade(FlxColor::BLACK, 0.5, false, FlxG::resetGame);
}
