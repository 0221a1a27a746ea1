/*
 * Checks that preferences survive a save and a load, that unusable values give way to usable ones,
 * and that key bindings, key names and translated texts come out right. The settings are static
 * fields which the tests share, so the fixture records them by reflection, starts from them and
 * puts them back at the end. A typical test changes ClientPrefs, sends the change through saving,
 * loading or reloadControls(), and then reads the fields, the controls or the log.
 */
#include "game/game_test.h"
#include "platform/files/files.h"
#include "platform/keys.h"
#include "runtime/saves.h"
#include "settings/ClientPrefs.h"
#include "settings/InputFormatter.h"
#include "settings/Locale.h"
#include "settings/PlayerSettings.h"

namespace {

struct SettingsTest : GameTest {
    SettingsTest() {
        // The values have to be recorded before anything changes them. useDefaults() comes right
        // after, so that the two maps in use are copies and a test can't write into the recorded
        // ones.
        for (const String& name : preferences->staticFields())
            if (preferences->findStatic(name)->kind != Member::Kind::Method)
                defaults.set(name, getProperty(preferences, name));
        useDefaults();
        PlayerSettings::init();
    }
    ~SettingsTest() override {
        // useDefaults() passes over what was recorded as null, so it can't clear the keys that a
        // test got from loadDefaultKeys().
        ClientPrefs::defaultKeys = nullptr;
        useDefaults();
    }
    void useDefaults() { // with lists and maps that a test may change
        for (const String& name : defaults.fields())
            if (!defaults[name].isNull()) setProperty(preferences, name, defaults[name]);
        ClientPrefs::gameplaySettings = ClientPrefs::gameplaySettings.copy();
        // The lists inside have to be copied along with the map, or a call like
        // keyBinds["reset"].set(1, 27) would change the recorded defaults for the rest of the test
        // and for its end.
        ClientPrefs::keyBinds = ClientPrefs::copyBinds(ClientPrefs::keyBinds);
    }
    const Class* preferences = classFor<ClientPrefs>();
    Record defaults;
};

TEST_F(SettingsTest, ComeBackInTheNextRun) {
    ClientPrefs::marvWindow = 10;
    ClientPrefs::framerate = 144;
    ClientPrefs::healthBarAlpha = 0.5;
    ClientPrefs::hitSounds = "VORP";
    ClientPrefs::violence = false;
    ClientPrefs::comboOffset = {1, 2, 3, 4, 5, 6};
    ClientPrefs::gameplaySettings.set("songspeed", 1.5);
    ClientPrefs::gameplaySettings.set("of a mod", true);
    ClientPrefs::keyBinds.set("note_left", {'J', 37});
    ClientPrefs::saveSettings();
    ClientPrefs::comboOffset.set(0, 77); // for a song only: it doesn't reach the save
    frame();

    // Without this step the expectations would hold even if loadPrefs() read nothing, since the
    // fields would still have the values set above.
    useDefaults();
    FlxG::save->bind("test", "test");
    ClientPrefs::loadPrefs();
    EXPECT_EQ(ClientPrefs::marvWindow, 10);
    EXPECT_EQ(ClientPrefs::framerate, 144);
    EXPECT_EQ(ClientPrefs::healthBarAlpha, 0.5);
    EXPECT_EQ(ClientPrefs::hitSounds, "VORP");
    EXPECT_TRUE(ClientPrefs::violence); // not kept
    EXPECT_EQ(ClientPrefs::comboOffset.join(","), "1,2,3,4,5,6");
    EXPECT_EQ(ClientPrefs::getGameplaySetting("songspeed", 1), Value(1.5));
    EXPECT_EQ(ClientPrefs::getGameplaySetting("of a mod", false), Value(true));
    // The second argument counts only for a name that has no entry: "songspeed" gave 1.5 above,
    // not the 1 passed with it.
    EXPECT_EQ(ClientPrefs::getGameplaySetting("unheard of", 7), Value(7));
    EXPECT_EQ(ClientPrefs::keyBinds["note_left"][0], 'A'); // these wait for the game to be there
}

TEST_F(SettingsTest, OfAnotherCopyOfTheGameStay) {
    ClientPrefs::saveSettings();
    saves::finish();
    const std::string& file = FlxG::save->getFile();
    // Plays the part of the other copy by changing the file behind the back of this one, whose own
    // framerate stays at the default.
    Record others = saves::decode(platform::files::read(file));
    others.set("framerate", 144);
    platform::files::write(file, saves::encode(others));
    // The first round shows that saving hitSounds doesn't put the old framerate over the 144 in
    // the file. The second shows the same once a save has already met that 144, when it could be
    // mistaken for a change made here.
    for (const char* sound : {"VORP", "OFF"}) { // also after what they wrote has been taken in
        ClientPrefs::hitSounds = sound;
        ClientPrefs::saveSettings();
        saves::finish();
        const Record saved = saves::decode(platform::files::read(file));
        EXPECT_EQ(saved["framerate"], Value(144));
        EXPECT_EQ(saved["hitSounds"], Value(sound));
    }
}

TEST_F(SettingsTest, BrokenSavesLeaveWhatIsThere) {
    // A mixture of values that can be converted, such as 1 for a bool, and values of a wrong kind,
    // such as a text for a number. The former are taken, the latter leave the field as it was.
    FlxG::save->data = {
        {"framerate", "fast"},
        {"downScroll", 1},
        {"noteOffset", 12.9},
        {"bopStyle", 5},
        {"comboOffset", "none"},
        {"arrowHSV", Array<>{Array<>{1, 2, 3}, "red"}},
        {"safeFrames", 5},
        {"hitsoundVolume", nullptr},
        {"gameplaySettings", Map<String>{{"songspeed", "x"}, {"practice", true}}},
    };
    ClientPrefs::loadPrefs();
    EXPECT_EQ(ClientPrefs::framerate, 60);
    EXPECT_TRUE(ClientPrefs::downScroll);
    // A fraction is cut off, not rounded: 12.9 becomes 12, not 13.
    EXPECT_EQ(ClientPrefs::noteOffset, 12);
    EXPECT_EQ(ClientPrefs::bopStyle, "KAVO");
    EXPECT_EQ(ClientPrefs::comboOffset.length, 6);
    // One bad entry is enough to refuse the whole list, even though the first one, {1, 2, 3},
    // would fit.
    EXPECT_EQ(ClientPrefs::arrowHSV.length, 4);
    EXPECT_EQ(ClientPrefs::safeFrames, 5.0);
    EXPECT_EQ(ClientPrefs::hitsoundVolume, 1.0);
    // Unlike a list, this map is taken entry by entry: "songspeed" keeps its 1.0 while "practice"
    // from the same map comes in. The null passed as fallback proves that both values are really
    // in the map.
    EXPECT_EQ(ClientPrefs::getGameplaySetting("songspeed", nullptr), Value(1.0));
    EXPECT_EQ(ClientPrefs::getGameplaySetting("practice", nullptr), Value(true));
    for (const char* name : {"framerate", "bopStyle", "comboOffset", "arrowHSV", "songspeed"})
        EXPECT_NE(log.find(name), log.npos) << name;
}

TEST_F(SettingsTest, ByNameListsTakeOnlyLists) {
    setProperty(preferences, "framerate", 144.0);
    EXPECT_EQ(ClientPrefs::framerate, 144);
    // The third case has the right outer kind, a map, but 27 stands where a list of keys belongs.
    struct {
        const char* name;
        Value value;
    } refused[] = {{"comboOffset", 5},
                   {"keyBinds", Array<>{}},
                   {"keyBinds", Map<String>{{"back", 27}}},
                   {"gameplaySettings", nullptr}};
    for (auto& [name, value] : refused) {
        Value before = getProperty(preferences, name);
        setProperty(preferences, name, value);
        EXPECT_EQ(getProperty(preferences, name), before) << name;
        EXPECT_NE(log.find(name), log.npos);
    }
    // Two entries are accepted where the default has six, so the length is not checked on this
    // way.
    Array<int> list{1, 2};
    setProperty(preferences, "comboOffset", list);
    EXPECT_EQ(ClientPrefs::comboOffset, list);
}

TEST_F(SettingsTest, DefaultKeysAreCopies) {
    ClientPrefs::loadDefaultKeys();
    // Changes a list in place, which would show up in defaultKeys if the two maps shared their
    // lists.
    ClientPrefs::keyBinds["reset"].set(1, 27);
    EXPECT_EQ(ClientPrefs::defaultKeys["reset"].join(","), "82,-1");
    // -1 marks an empty slot, and copyKey() leaves such slots out.
    EXPECT_EQ(ClientPrefs::copyKey({-1, 48, -1}).join(","), "48");
}

TEST_F(SettingsTest, ReboundKeysReachThePlayerAndTheVolume) {
    Ref<Controls> controls = PlayerSettings::player1->controls;
    ClientPrefs::keyBinds.set("note_left", {'J', -1});
    ClientPrefs::keyBinds.set("volume_mute", {'M', -1});
    // New binds have no effect on the controls or the volume keys until this call hands them on.
    // The empty slot is dropped on the way, so {'M', -1} arrives as "77" alone.
    ClientPrefs::reloadControls();
    EXPECT_EQ(FlxG::sound->muteKeys.join(","), "77");

    // The steps build on each other: J goes down, stays down and is let go, so "pressed" and
    // "released" are each true for one frame only. The last step shows that A, the former key, no
    // longer does anything.
    struct {
        const char* key;
        bool down, held, pressed, released;
    } steps[] = {{"J", true, true, true, false},
                 {"J", true, true, false, false},
                 {"J", false, false, false, true},
                 {"A", true, false, false, false}};
    for (auto [key, down, held, pressed, released] : steps) {
        press(key, down);
        struct Seen {
            bool held, pressed, released;
        } seen{};
        // The states are read within the frame, after its update, because "pressed" and "released"
        // last no longer. The callback writes to a local variable, so frame() has to run before
        // the end of this round.
        FlxG::signals->postUpdate->addOnce([&] {
            seen = {controls->NOTE_LEFT, controls->NOTE_LEFT_P, controls->NOTE_LEFT_R};
        });
        frame();
        EXPECT_EQ(seen.held, held) << key << down;
        EXPECT_EQ(seen.pressed, pressed) << key << down;
        EXPECT_EQ(seen.released, released) << key << down;
    }
}

TEST_F(SettingsTest, TheGamepadThatIsLeftSteers) {
    using platform::EventKind;
    int down = platform::gamepadCode("DPAD_DOWN");
    // Both pads are there before the first one goes; the frames in between let the game take in
    // one change at a time.
    for (int pad : {0, 1}) host().inject(0, {.kind = EventKind::gamepadAdded, .pad = pad});
    frame();
    host().inject(0, {.kind = EventKind::gamepadRemoved, .pad = 0});
    frame();
    host().inject(0, {.kind = EventKind::gamepadDown, .code = down, .pad = 1});
    frame();
    EXPECT_TRUE(PlayerSettings::player1->controls->UI_DOWN);
    PlayerSettings::reset();
    EXPECT_EQ(PlayerSettings::firstControls()->_ui_down->inputs.length, 2 + 2); // keys and buttons
}

TEST_F(SettingsTest, MenusCanAlwaysBeSteered) {
    // Has to come before the binds are changed, as it copies the keys that are set at this moment.
    ClientPrefs::loadDefaultKeys();
    ClientPrefs::framerate = 1;
    ClientPrefs::keyBinds.set("accept", {-1, -1});
    ClientPrefs::keyBinds.set("back", {9999});
    ClientPrefs::keyBinds.set("ui_up", {'I', -1});
    ClientPrefs::keyBinds.set("reset", {-1, -1});
    ClientPrefs::saveSettings();
    // With this flag loadPrefs() takes over the key binds too; without it they stay as they are,
    // as in ComeBackInTheNextRun.
    ClientPrefs::gameRuns = true;
    ClientPrefs::loadPrefs();
    ClientPrefs::gameRuns = false;
    // "accept" without keys and "back" with an unknown one get their defaults again. "ui_up" has
    // one usable key and keeps it, and "reset" may stay empty, since no menu depends on it.
    for (const auto& [action, keys] : std::map<std::string, std::string>{
             {"accept", "32,13"}, {"back", "8,27"}, {"ui_up", "73,-1"}, {"reset", "-1,-1"}})
        EXPECT_EQ(ClientPrefs::keyBinds[action].join(","), keys) << action;
    EXPECT_EQ(ClientPrefs::framerate, 60);
}

TEST_F(SettingsTest, BindingsOfOneControlChangeTogether) {
    Ref<Controls> controls = make<Controls>("test");
    auto keys = [&](Control control) { return controls->getInputsFor(control, Device::Keys).join(","); };
    controls->bindKeys(Control::NOTE_LEFT, {'A', -1, 'A', 37});
    controls->bindKeys(Control::UI_LEFT, {'A'});
    controls->addDefaultGamepad(0);
    controls->replaceBinding(Control::NOTE_LEFT, Device::Keys, 'J', 'A');
    // 'A' (65) was given twice, but nothing of it is left, and 'J' (74) stands at the end. The
    // next line shows that the action for letting go has followed: two keys and four inputs of the
    // pad.
    EXPECT_EQ(keys(Control::NOTE_LEFT), "37,74");
    EXPECT_EQ(controls->_note_leftR->inputs.length, 2 + 4);
    EXPECT_EQ(keys(Control::UI_LEFT), "65");

    // Devices with a parameter are made by reflection, from the name of the case and the pad's
    // number. Removing pad 1, which was never added, must leave the buttons of pad 0 alone.
    Value firstPad = enumFor<Device>()->value("Gamepad", {0}),
          secondPad = enumFor<Device>()->value("Gamepad", {1});
    controls->removeDevice(secondPad);
    EXPECT_EQ(controls->getInputsFor(Control::ACCEPT, firstPad).join(","), "0,7");
    controls->removeDevice(firstPad);
    EXPECT_EQ(controls->_accept->inputs.length, 0);
    EXPECT_EQ(keys(Control::NOTE_LEFT), "37,74");
    EXPECT_THROW(controls->bindKeys(Control::ACCEPT, nullptr), Error);
    EXPECT_THROW(controls->unbindKeys(Control::ACCEPT, nullptr), Error);

    controls->setKeyboardScheme(enumFor<KeyboardScheme>()->value("Duo", {true}));
    EXPECT_EQ(keys(Control::ACCEPT), "71,90");
    // The name comes from the first of the two keys, 71, which is G.
    EXPECT_EQ(controls->getDialogueNameFromToken("accept"), "[G]");
    EXPECT_THROW(controls->bindKeys(nullptr, {65}), Error);
}

TEST_F(SettingsTest, KeysHaveShortNames) {
    struct {
        int key;
        const char* name;
    } cases[] = {{-1, "---"},    {0, "---"},           {65, "A"},     {123, "F12"},
                 {27, "Escape"}, {145, "Scroll_lock"}, {187, "Plus"}, {107, "#+"}};
    for (auto [key, name] : cases) EXPECT_EQ(InputFormatter::getKeyName(key), name);
}

TEST_F(SettingsTest, TextsFallBackToEnglishThenToTheirKey) {
    write("assets/locale/en-US/lang.json", R"({"a": "A", "b": "B", "number": 5})");
    write("assets/locale/de-DE/lang.json", R"({"a": "Ä"})");
    write("assets/locale/broken/lang.json", R"({"a": )");
    // Before init() there are no texts at all, and the answer is null instead of the key.
    EXPECT_EQ(kavo::Locale::get("a"), nullptr);
    struct {
        // "broken" can't be parsed and "missing" has no file, so English serves for both. The last
        // language would lead to the German file if it were simply put into the path; that "A"
        // comes back shows that it isn't followed.
        const char *language, *a, *b;
    } cases[] = {{"en-US", "A", "B"},
                 {"de-DE", "Ä", "B"},
                 {"broken", "A", "B"},
                 {"missing", "A", "B"},
                 {"../locale/de-DE", "A", "B"}};
    for (auto [language, a, b] : cases) {
        ClientPrefs::locale = language;
        kavo::Locale::init();
        EXPECT_EQ(kavo::Locale::get("a"), a) << language;
        EXPECT_EQ(kavo::Locale::get("b"), b) << language;
        EXPECT_EQ(kavo::Locale::get("number"), "5");
        EXPECT_EQ(kavo::Locale::get("none"), "none");
    }
    // The texts are static and would outlive the test, and the check for null at its start relies
    // on there being none.
    kavo::Locale::localeObject = nullptr;
}

} // namespace
