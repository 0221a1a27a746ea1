/*
 * Checks how the editors name, load and save files and when they ask before work is lost. One
 * table describes the editors, and the same round is run on each: open a file, look around, change
 * the record, save it, change it again and leave. beginWork, saveWork and leaveWork share what is
 * known of the current work, so the order of these steps matters.
 */
#include "editors/editor_files.h"

#include "editors/CharacterEditorState.h"
#include "editors/DialogueCharacterEditorState.h"
#include "editors/DialogueEditorState.h"
#include "editors/MenuCharacterEditorState.h"
#include "editors/WeekEditorFreeplayState.h"
#include "editors/WeekEditorState.h"
#include "game/game_test.h"
#include "platform/files/files.h"
#include "settings/ClientPrefs.h"
#include "settings/PlayerSettings.h"

using namespace editors;

// Only the part after the last slash or backslash is kept, without blanks around it, so "..\..\x"
// becomes x.json. When nothing usable is left, as with "..", the second argument gives the name.
TEST(EditorFiles, ProposedNamesStayInTheirFolder) {
    struct {
        const char *typed, *name;
    } names[] = {{"bf", "bf.json"}, {" two words ", "two words.json"}, {"", "week.json"},  {" ", "week.json"},
                 {"a/b", "b.json"}, {"..\\..\\x", "x.json"},           {"..", "week.json"}};
    for (auto& [typed, name] : names) EXPECT_EQ(fileNameFor(typed, "week"), name) << typed;
}

namespace {

// A point on the screen to click at. Left at zero as the load place, it marks an editor that opens
// its file by name.
struct Place {
    double x, y;
};
struct Editor {
    const char* record; // as scripts reach it
    // A function instead of a state, so that the screen is only made when its turn comes and the
    // game is set up.
    Ref<FlxState> (*open)();
    Place load, save;
    const char* file; // as somebody wrote it who hasn't seen this editor
};
template <class Screen> Ref<FlxState> open() { return make<Screen>(); }

// The files hold numbers as text, lack fields or carry extra ones. Whatever an editor fills in or
// converts on loading must not count as a change by the user.
const Editor EDITORS[] = {
    {"FlxG.state.characterFile",
     [] { return Ref<FlxState>(make<CharacterEditorState>("mine", false)); },
     {},
     {1170, 365},
     R"({"image": "characters/clack", "healthbar_colors": ["49", "176", "209"], "more": 1,
         "animations": [{"anim": "idle", "name": "idle", "fps": 24}]})"},
    {"FlxG.state.characterFile",
     open<MenuCharacterEditorState>,
     {580, 490},
     {700, 490},
     R"({"image": "Menu_Dad", "idle_anim": "M Dad Idle", "confirm_anim": "", "position": ["5", "6"]})"},
    {"FlxG.state.character.jsonFile",
     open<DialogueCharacterEditorState>,
     {1180, 640},
     {1180, 615},
     R"({"image": "gf", "dialogue_pos": "left", "animations": [{"anim": "talk", "loop_name": "talk"}]})"},
    {"FlxG.state.dialogueFile",
     open<DialogueEditorState>,
     {1080, 200},
     {1200, 200},
     R"({"dialogue": [{"text": "Ahoy"}, {"text": "Aye", "speed": "0.04"}]})"},
    {"FlxG.state.weekFile",
     open<WeekEditorState>,
     {520, 658},
     {760, 658},
     R"({"songs": ["Tide", ["Reef", "gf"]], "weekCharacters": [], "weekName": "Mine"})"},
    {"FlxG.state.weekFile",
     open<WeekEditorFreeplayState>,
     {520, 693},
     {760, 693},
     R"({"songs": [["Tide", "gf", ["49", "176", 300.5]], ["Reef"]], "weekCharacters": [], "weekName": ""})"},
};

struct EditorWork : GameTest {
    EditorWork() {
        useAssets();
        ClientPrefs::loadDefaultKeys();
        PlayerSettings::init();
    }
    // Without a question. One that came is gone again.
    static bool mayLeave() {
        bool isFree = false;
        leaveWork([&] { isFree = true; });
        FlxG::state->closeSubState();
        frame();
        return isFree;
    }
};

TEST_F(EditorWork, GoesBackToItsFileAndIsMissedOnlyWhenItChanged) {
    for (const Editor& editor : EDITORS) {
        const bool opensByName = editor.load.x == 0;
        const std::string file = opensByName ? "mods/characters/mine.json" : "desk/mine.json";
        SCOPED_TRACE(editor.file);
        write(file, editor.file);
        show(editor.open());
        if (!opensByName) {
            // What the file dialog will answer; it has to be set before the click that opens it.
            host().files = {file};
            player->click(editor.load.x, editor.load.y);
            player->wait(0.1);
        }
        for (const char* key : {"D", "SPACE"}) player->press(key);
        EXPECT_TRUE(mayLeave()) << "looking changes nothing";

        // Changes the record behind the editor's back, by the path scripts use. The mark is no
        // field the editors know, so finding it in the file also shows that unknown fields survive
        // saving.
        readPath(editor.record).to<Record>().set("mark", "seven");
        EXPECT_FALSE(mayLeave());
        player->click(editor.save.x, editor.save.y);
        for (int i = 0; i < 2; ++i)
            player->press("ENTER"), player->frame(); // the proposed file, which is there
        EXPECT_NE(platform::files::read(file).find("seven"), std::string::npos);
        EXPECT_TRUE(mayLeave());

        // This change is never saved, but once its editor has been replaced by another state there
        // is nothing left to ask about.
        readPath(editor.record).to<Record>().set("mark", "eight");
        show(make<FlxState>()); // as after an error
        EXPECT_TRUE(mayLeave());
    }
}

TEST_F(EditorWork, AFileOfTheGameIsSavedInTheMods) {
    // Removes the link itself and not what it points to. Without this the next write would land in
    // the real assets.
    std::filesystem::remove("assets"); // the link to them
    write("assets/characters/crab.json", "{}");
    const Record crab;
    beginWork(crab, platform::files::fullPath("assets/characters/crab.json"));
    saveWork(crab, "characters", "crab.json");
    // One press is enough, as there is no such file in the mods yet that would have to be
    // replaced.
    player->press("ENTER");
    player->frame();
    EXPECT_TRUE(platform::files::exists("mods/characters/crab.json"));
}

TEST_F(EditorWork, AFileThatCannotBeReadIsNotReplaced) {
    // A comma is missing before "scale", so this is not valid JSON.
    write("mods/characters/crab.json", R"({"image": "characters/clack" "scale": 1})");
    const Ref<CharacterEditorState> editor = make<CharacterEditorState>("crab", false);
    show(editor);
    EXPECT_EQ(editor->daAnim, "bf");
    // Kept to show that the second attempt, made through the list, leaves the loaded character
    // alone.
    const Record hero = editor->characterFile;
    editor->charDropDown->onClickItem(editor->characterList.indexOf("crab"));
    EXPECT_EQ(editor->daAnim, "bf");
    EXPECT_EQ(editor->characterFile, hero);
}

} // namespace
