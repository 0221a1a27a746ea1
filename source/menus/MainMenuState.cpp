/*
 * Runs the main menu. The constructor reads the layout and lets a script add names to optionShit,
 * create() makes a sprite for each name, and update() moves the camera and takes input. A sprite's
 * ID is the index of its name, and curSelected is compared with it, so the names must keep their
 * order once the sprites exist. Choosing an entry sets selectedSomethin, which ends input;
 * confirm() plays the animation and open() then tells the script and switches the screen.
 */
#include "menus/MainMenuState.h"

#include "editors/MasterEditorMenu.h"
#include "lime/app/Application.h"
#include "menus/AchievementsMenuState.h"
#include "menus/CreditsState.h"
#include "menus/FreeplayState.h"
#include "menus/ModsMenuState.h"
#include "menus/StoryMenuState.h"
#include "menus/TitleState.h"
#include "menus/menu_tools.h"
#include "options/OptionsState.h"
#include "runtime/std/Date.h"
#include "screens/create_screen.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "shell/AchievementObject.h"
#include "shell/Achievements.h"
#include "shell/DiscordClient.h"
#include "shell/project_page.h"
#include "song/PlaySession.h"
#include "song/Song.h"
#include "song/WeekData.h"
#include "widgets/game_text.h"

#include <algorithm>

using flixel::addons::display::FlxBackdrop;
using flixel::text::FlxText;

// Entries of scripts have no screen of the game's.
static constexpr struct Entry {
    // Has to match the name in optionShit, by which open() searches. "donate" has no row because
    // takeInput() sends it to openProjectPage() instead.
    const char* name;
    Ref<FlxState> (*make)();
} ENTRIES[] = {
    {"story_mode", makeScreen<StoryMenuState>}, {"freeplay", makeScreen<FreeplayState>},
    {"mods", makeScreen<ModsMenuState>},        {"awards", makeScreen<AchievementsMenuState>},
    {"credits", makeScreen<CreditsState>},      {"options", makeScreen<options::OptionsState>},
};

// ---- opening ----

MainMenuState::MainMenuState() : ScriptableState(scriptFollows) {
    // Script, layout and pictures all come from the same mod.
    Paths::pushGlobalMods();
    WeekData::loadTheFirstEnabledMod();
    menuJson = readScreenLayout("data/menu.json");
    checker = make<FlxBackdrop>(Paths::image("Free_Checker"));
    const Function primer = Function(this, [this](Ref<kavo::TembraHX> script) {
        // open() runs this function with the chosen name; the empty one stands in for scripts that
        // bring none of their own.
        script->set("onOptionSelected", Function([](String entry) {}));
        script->set("addOption", getProperty(this, "addOption"));
    });
    build([&] { loadScript("MainMenuState", "states/extendable", primer); });
}

void MainMenuState::addOption(String name) { optionShit.push(name); }

void MainMenuState::create() {
    Paths::pushGlobalMods();
    WeekData::loadTheFirstEnabledMod();
    DiscordClient::changePresence("In the Menus");
    debugKeys = ClientPrefs::copyKey(ClientPrefs::keyBinds["debug_1"]);
    addCameras();
    persistentUpdate = persistentDraw = true;
    ScriptableState::create();
    addBackdrop();
    addEntries();
    addVersion();
    notice = add(make<Notice>());
    // Needs the sprites of addEntries(), as it marks the current one and aims camFollow at it. The
    // next line then puts the camera there at once, so that it does not glide in from the corner.
    changeItem();
    camFollowPos->setPosition(camFollow->x, camFollow->y);
    rewardFridays();
    createPost();
}

void MainMenuState::addCameras() {
    camGame = make<FlxCamera>();
    camAchievement = make<FlxCamera>();
    camAchievement->bgColor = FlxColor::TRANSPARENT;
    FlxG::cameras->reset(camGame);
    // With false, only objects that ask for this camera are drawn on it, such as the award. Its
    // transparent background lets the menu show through.
    FlxG::cameras->add(camAchievement, false);
    FlxG::cameras->setDefaultDrawTarget(camGame, true);
    // camFollow is the target that changeItem() sets; camFollowPos is what the camera really
    // follows, and update() draws it towards the target.
    camFollow = add(make<FlxObject>(0, 0, 1, 1));
    camFollowPos = add(make<FlxObject>(0, 0, 1, 1));
    camGame->follow(camFollowPos);
}

// ---- the picture ----

static constexpr unsigned PINK = 0xFFFD719B;

// In the layout, -1 stands for the game's own colour.
static bool isStandard(const Value& colour) { return colour.isNumber() && colour.toFloat() == -1; }
// The cast keeps the bits of PINK, its full alpha included, although the number turns negative as
// an int.
static FlxColor colourOf(const Value& colour) { return isStandard(colour) ? int(PINK) : colour.toInt(); }

static Ref<FlxSprite> backdrop(const char* picture, double scroll) {
    Ref<FlxSprite> sprite = make<FlxSprite>(0, 0, Paths::image(picture));
    sprite->antialiasing = ClientPrefs::globalAntialiasing;
    sprite->scrollFactor.set(0, scroll);
    sprite->setGraphicSize(int(sprite->width * 1.175));
    // Has to come between scaling and centring: screenCenter() works with the width and height
    // that this takes from the new scale.
    sprite->updateHitbox();
    sprite->screenCenter();
    return sprite;
}

void MainMenuState::addBackdrop() {
    // The more entries there are, the less the backdrop moves with the camera: 4 give 0.25, 5 give
    // 0.2, and from 7 on it stays at 0.1.
    const double scroll = std::max(0.25 - (optionShit.length - 4) * 0.05, 0.1);
    const bool isStandardColour = isStandard(menuJson["menuColor"]);
    const Ref<FlxSprite> background = add(backdrop(isStandardColour ? "menuBG" : "menuDesat", scroll));
    if (!isStandardColour) background->color = menuJson["menuColor"].toInt();

    // Lies over the background, hidden until confirm() makes it flicker.
    magenta = add(backdrop("menuDesat", scroll));
    magenta->visible = false;
    magenta->color = colourOf(menuJson["menuFlashColor"]);

    checker->scrollFactor.set(0.07, 0);
    checker->color = colourOf(menuJson["checkerColor"]);
    // The checker exists even when the layout hides it, so update() can move it without asking.
    if (menuJson["showChecker"].toBool()) add(checker);
}

void MainMenuState::addEntries() {
    const int count = optionShit.length;
    // On a screen 720 high, up to four entries begin at 108, and each further one lifts the column
    // by 80: 7 entries begin at 108 - 240 = -132.
    const double top = 108 - (std::max(count, 4) - 4) * 80 + (FlxG::height - 720) / 2.0;
    // Up to five entries stand still on the screen. From six on the column moves with the camera,
    // 7 entries by 3 * 0.135 = 0.405 of its way.
    const double scroll = count < 6 ? 0 : (count - 4) * 0.135;
    menuItems = add(make<GroupOf<FlxSprite>>());
    for (int i = 0; i < count; ++i) {
        const Ref<FlxSprite> entry = make<FlxSprite>(0, top + i * 140);
        entry->frames = Paths::getSparrowAtlas("mainmenu/menu_" + optionShit[i]);
        entry->animation->addByPrefix("idle", optionShit[i] + " basic", 24);
        entry->animation->addByPrefix("selected", optionShit[i] + " white", 24);
        entry->animation->play("idle");
        entry->ID = i;
        entry->scrollFactor.set(0, scroll);
        entry->antialiasing = ClientPrefs::globalAntialiasing;
        entry->updateHitbox();
        if (menuJson["menuItemX"] == Value("center")) entry->screenCenter(FlxAxes::X);
        else entry->x = menuJson["menuItemX"].toInt();
        menuItems->add(entry);
    }
}

static String versionText() {
    String engine = MainMenuState::kavoEngineVersion;
    // "1.0" is shown as "1".
    if (engine.endsWith(".0")) engine = engine.replace(".0", "");
    String text =
        ClientPrefs::showKavo ? "Kavo Engine v" + engine + MainMenuState::versionSuffix + " \\ " : ""_s;
    text = text + "Mirdal Tavis Tembra' v" + lime::app::Application::current->meta["version"];
    if (!MainMenuState::isNotFinal || MainMenuState::commitHash.isEmpty()) return text;
    return text + " (not final, commit hash " + MainMenuState::commitHash.substr(0, 6) + ")";
}

void MainMenuState::addVersion() {
    const String custom = menuJson["customVersionText"].toText();
    const bool isCustom = menuJson["overrideVersionText"].toBool() && !custom.isEmpty();
    const Ref<FlxText> version =
        makeText(12, FlxG::height - 24, 0, isCustom ? custom : versionText(), {.size = 16, .border = 1});
    version->screenCenter(FlxAxes::X);
    if (!menuJson["showVersionText"].toBool()) return;
    // Added before the text, which would otherwise be hidden behind the strip.
    add(blackStrip(FlxG::height - 30, 30, 0.9));
    add(version);
}

// ---- moving ----

void MainMenuState::changeItem(int change) {
    const int count = menuItems->length;
    curSelected = wrapRow(curSelected + change, count);

    for (const Ref<FlxSprite>& entry : menuItems->all()) {
        entry->animation->play("idle");
        // The hitbox is taken from the idle frame. The chosen entry keeps it while it plays
        // "selected", and centerOffsets() below centres the other frame on it, so the entry does
        // not jump when the frames differ in size.
        entry->updateHitbox();
        if (entry->ID != curSelected) continue;
        entry->animation->play("selected");
        const Ref<FlxPoint> middle = entry->getGraphicMidpoint();
        // With more than four entries the camera aims 8 pixels higher for each of them: 7 entries
        // make 56.
        camFollow->setPosition(middle->x, middle->y - (count > 4 ? count * 8 : 0));
        entry->centerOffsets();
    }
}

void MainMenuState::update(double elapsed) {
    ScriptableState::update(elapsed);
    // Brings music that was turned down back to about 0.8, which takes 1.6 seconds from silence.
    // The vocals rise only as long as the music does.
    if (FlxG::sound->music && FlxG::sound->music->volume < 0.8) {
        FlxG::sound->music->volume += 0.5 * elapsed;
        if (FreeplayState::vocals) FreeplayState::vocals->volume += 0.5 * elapsed;
    }
    // Steps meant for 60 frames a second, turned into speeds: 27 pixels a second to the left and
    // 9.6 up, whatever the frame rate.
    checker->x -= 0.45 * 60 * elapsed;
    checker->y -= 0.16 * 60 * elapsed;

    // The share of the remaining way covered in this frame, 0.125 at 60 frames a second. The bound
    // of 1 keeps a long frame from shooting past the target.
    const double part = CoolUtil::boundTo(elapsed * 7.5, 0, 1);
    camFollowPos->setPosition(camFollowPos->x + (camFollow->x - camFollowPos->x) * part,
                              camFollowPos->y + (camFollow->y - camFollowPos->y) * part);
    // After a choice the camera still glides, but the entries' alpha is left alone from the next
    // frame on, as confirm() is fading them out.
    if (selectedSomethin) return;
    takeInput();
    fadeBehindStrip();
    updatePost(elapsed);
}

// The lowest entries are gone before the version's strip would cut through them. Whatever scripts do to
// others stays.
void MainMenuState::fadeBehindStrip() {
    constexpr double STRIP = 30, WAY = 60;
    for (const Ref<FlxSprite>& entry : menuItems->all()) {
        const double bottom = entry->getScreenPosition()->y + entry->height;
        const double shown = CoolUtil::boundTo((FlxG::height - STRIP - bottom) / WAY + 1, 0, 1);
        // An entry that was fading in the last frame gets its alpha written once more when it is
        // fully shown again. Others that are fully shown are not touched.
        const bool wasFading = fading.remove(entry);
        if (shown == 1 && !wasFading) continue;
        entry->alpha = shown;
        if (shown < 1) fading.push(entry);
    }
}

void MainMenuState::takeInput() {
    for (auto [isPressed, change] : {std::pair{controls->UI_UP_P, -1}, std::pair{controls->UI_DOWN_P, 1}}) {
        if (!isPressed) continue;
        playMenuSound("scrollMenu");
        notice->hide();
        changeItem(change);
    }
    if (controls->BACK) {
        playMenuSound("cancelMenu");
        selectedSomethin = true;
        switchState(make<TitleState>());
    } else if (controls->ACCEPT) {
        // "donate" leaves selectedSomethin false, so the menu goes on taking input afterwards.
        optionShit[curSelected] == "donate" ? openProjectPage() : confirm();
    } else if (FlxG::keys->anyJustPressed(debugKeys)) {
        selectedSomethin = true;
        // The editors begin in the mod of the last song.
        if (const Record song = PlaySession::SONG; !song.isNull() && !Song::originOf(song).mod.isNull())
            Paths::currentModDirectory = Song::originOf(song).mod;
        switchState(make<editors::MasterEditorMenu>());
    }
}

// ---- choosing ----

void MainMenuState::openProjectPage() {
    if (*PROJECT_PAGE) return CoolUtil::browserLoad(PROJECT_PAGE);
    notice->say("There is no page for donations yet. Sing along instead!");
    playMenuSound("cancelMenu");
}

void MainMenuState::confirm() {
    selectedSomethin = true;
    playMenuSound("confirmMenu");
    // The false at the end leaves magenta hidden again when the flicker is over.
    if (ClientPrefs::flashing) FlxFlicker::flicker(magenta, 1.1, 0.15, false);
    for (const Ref<FlxSprite>& entry : menuItems->all()) {
        if (entry->ID == curSelected) {
            // The screen changes only when this second of flickering ends and calls open(). The
            // other entries need 0.4 seconds to fade, so they are gone by then.
            FlxFlicker::flicker(entry, 1, 0.06, false, false,
                                Function(this, [this] { open(optionShit[curSelected]); }));
        } else {
            // Copies the reference, because the loop is long over when the tween ends.
            Function gone = [entry] { entry->kill(); };
            FlxTween::tween(entry, {{"alpha", 0}}, 0.4, {{"ease", FlxEase::quadOut}, {"onComplete", gone}});
        }
    }
}

void MainMenuState::open(const String& name) {
    if (script) script->runFunc("onOptionSelected", {name});
    const Entry* entry = std::ranges::find(ENTRIES, name, &Entry::name);
    // A name without a row, such as one added by a script, switches nothing here; what follows is
    // up to the script's onOptionSelected.
    if (entry != std::end(ENTRIES)) switchState(entry->make());
}

// ---- a reward for coming on a Friday evening ----

void MainMenuState::giveAchievement() {
    add(make<AchievementObject>("mirdal_tavis_play", camAchievement));
    playMenuSound("confirmMenu", 0.7);
    trace("Giving achievement \"mirdal_tavis_play\"");
}

void MainMenuState::rewardFridays() {
    constexpr int FRIDAY = 5, EVENING = 18;
    const Ref<Date> now = Date::now();
    Achievements::loadAchievements();
    // Holds from 18:00 to midnight on the player's own clock; getDay() counts from Sunday as 0.
    if (now->getDay() != FRIDAY || now->getHours() < EVENING) return;
    if (Achievements::isAchievementUnlocked("mirdal_tavis_play")) return;
    // Marks it as unlocked, so that the check above stops a second award when the menu is opened
    // again.
    Achievements::achievementsMap.set("mirdal_tavis_play", true);
    giveAchievement(); // saves it too
}
