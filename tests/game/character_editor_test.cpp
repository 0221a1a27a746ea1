/*
 * Drives the character editor by mouse and keys and compares the result with the saved file, the
 * editor's own state and the picture that a song would give. The fixture lays out a mod in which
 * open writes a character file and shows the editor on it, and save goes through the dialog and
 * hands back what was written. Clicks go to fixed places in the window, so the tests depend on the
 * layout of the editor. A changed file counts only after reopen or a click on the reload button.
 */
#include "editors/CharacterEditorState.h"

#include "game/game_test.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/PlaySession.h"

#include <fstream>

namespace fs = std::filesystem;

namespace {

// A point in the window, where a button or field of the editor lies.
struct Place {
    double x, y;
};
// A mod with one picture, described in the three ways that a sheet can be, and somebody who works on it.
struct CharacterEditor : GameTest {
    CharacterEditor() {
        useAssets();
        // The copy below creates "images" but not the folder above it, so "mods" must exist first.
        fs::create_directories("mods");
        fs::copy(startFolder / "tests/scenarios/texture_atlas/mods/images", "mods/images",
                 fs::copy_options::recursive);
        // Two frames of 300 by 200 in the plain text form, cut from a copy of the picture that
        // clack-sheet uses.
        write("mods/images/crab.txt", "crab idle_0 = 0 0 300 200\ncrab idle_1 = 40 30 300 200\n");
        fs::copy("mods/images/characters/clack-sheet.png", "mods/images/crab.png");
        ClientPrefs::loadDefaultKeys();
        PlayerSettings::init();
    }

    // What is passed as more lands before "position", so it has to end with a comma. "mood" is
    // there as a key that the editor does not know.
    void open(const char* image, const char* more = "") {
        write("mods/characters/crab.json", "{\"image\": \""_s.std() + image + "\", \"scale\": 1, " + more +
                                               R"("position": [20, 30], "animations":
            [{"anim": "idle", "name": "crab idle", "fps": 12, "loop": true, "offsets": [7, -8], "mood": "good"}]})");
        reopen();
    }
    void reopen() {
        show(editor = make<editors::CharacterEditorState>("crab", false));
        player->frame();
    }
    static std::string read(const std::string& path) {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    // Through the game's own dialog: there is a file of that name.
    std::string save() {
        player->click(1170, 365);
        // The first ENTER is not enough, because the file exists already and replacing it has to
        // be confirmed.
        for (int i = 0; i < 2; ++i) player->press("ENTER"), player->frame();
        return read("mods/characters/crab.json");
    }
    void click(Place place) { player->click(place.x, place.y); }
    void fill(Place place, const char* text) { player->fill(place.x, place.y, text); }

    // How a song shows the figure that was saved.
    platform::Image pictureInSong() {
        Ref<FlxState> screen = make<FlxState>();
        show(screen);
        Ref<Character> figure = screen->add(make<Character>(0, 0, "crab", editor->character->isPlayer));
        figure->setPosition(400 + figure->positionArray[0], figure->positionArray[1]);
        FlxG::camera->scroll.set(editor->camEditor->scroll.x, editor->camEditor->scroll.y);
        FlxG::camera->bgColor = editor->camEditor->bgColor;
        figure->playAnim("idle", true);
        // Keeps the animation on its first frame until the picture is taken.
        figure->active = false;
        return player->picture();
    }

    Ref<editors::CharacterEditorState> editor;
};

// NAME, PREFIX, INDICES, ADD and REMOVE are used after a click on ANIMATIONS, which brings up
// their page.
constexpr Place SCALE_UP = {974, 323}, FLIP = {1007, 282}, PLAIN = {1007, 322}, PLAYER = {1022, 112},
                IMAGE = {1000, 203}, RELOAD_IMAGE = {1170, 202}, TEMPLATE = {1184, 105},
                ANIMATIONS = {1166, 155}, NAME = {960, 258}, PREFIX = {990, 293}, INDICES = {1040, 333},
                ADD = {1014, 365}, REMOVE = {1124, 365};

TEST_F(CharacterEditor, ShowsWhatSongsShow) {
    PlaySession::playbackRate = 2;
    // Three kinds of sheet times three ways of editing give nine comparisons: untouched, scaled
    // and flipped, and changed to the player's side.
    for (const char* image : {"characters/clack-sheet", "characters/clack", "crab"})
        for (const std::vector<Place>& clicks :
             {std::vector<Place>{}, {SCALE_UP, SCALE_UP, FLIP}, {PLAYER, PLAIN, SCALE_UP}}) {
            SCOPED_TRACE(image + " "_s.std() + std::to_string(clicks.size()));
            open(image);
            for (const Place& place : clicks) click(place);
            // The keys move the offset of the animation, so the saved offsets are compared too.
            player->press("LEFT");
            player->press("DOWN");
            save();
            // Hides panels and helpers, which a song does not have.
            for (const Ref<FlxBasic>& member : editor->members) member->visible = member == editor->charLayer;
            editor->character->playAnim("idle", true);
            editor->character->active = false;
            // The editor's picture has to come first, since pictureInSong puts another screen in
            // its place.
            const platform::Image edited = player->picture(), sung = pictureInSong();
            int different = 0, drawn = 0;
            for (int y = 0; y < edited.height(); ++y)
                for (int x = 0; x < edited.width(); ++x) {
                    different += edited.pixel(x, y) != sung.pixel(x, y);
                    // The corner counts as background. Without a least number of drawn pixels, two
                    // empty pictures would pass as equal.
                    drawn += sung.pixel(x, y) != sung.pixel(0, 0);
                }
            EXPECT_EQ(different, 0);
            EXPECT_GT(drawn, 10'000);
        }
}

TEST_F(CharacterEditor, WhatItDoesNotKnowStaysInTheFile) {
    open("crab", R"("voice": {"pitch": 2}, "noteSkin": "thorns", )");
    const std::string saved = save();
    // The unknown "voice" and "mood" come through, and missing keys are filled in with their
    // defaults, such as "sing_duration" 4.
    EXPECT_EQ(saved, R"({
	"animations": [
		{
			"anim": "idle",
			"name": "crab idle",
			"fps": 12,
			"loop": true,
			"offsets": [
				7,
				-8
			],
			"mood": "good",
			"hookToSongSpeed": false
		}
	],
	"no_antialiasing": false,
	"image": "crab",
	"position": [
		20,
		30
	],
	"hasVictory": false,
	"healthicon": null,
	"flip_x": false,
	"healthbar_colors": [
		255,
		0,
		0
	],
	"camera_position": [
		0,
		0
	],
	"noteSkin": "thorns",
	"sing_duration": 4,
	"scale": 1,
	"voice": {
		"pitch": 2
	}
})");
    reopen();
    // A second round changes nothing: defaults are added once and the order of the keys holds.
    EXPECT_EQ(save(), saved);

    click(TEMPLATE); // begins anew
    EXPECT_TRUE(editor->characterFile["voice"].isNull());
    EXPECT_TRUE(editor->noteSkinInputText->text.isEmpty());
    EXPECT_EQ(editor->character->imageFile, "characters/DADDY_DEAREST");
    EXPECT_EQ(editor->singDurationStepper->value, 6.1);
    EXPECT_EQ(editor->animationInputText->text, "idle");
}

TEST_F(CharacterEditor, TheAnimationThatPlaysIsTheOneThatKeysMove) {
    open("crab");
    // Checks that the list entry at curAnim, the label and the character's animation agree, and
    // returns the name, or an empty one when the list has no entry there.
    const auto playing = [this] {
        const CharacterAnimation entry = editor->characterFile.animations[editor->curAnim];
        const String name = entry.isNull() ? "" : entry.anim;
        EXPECT_EQ(editor->textAnim->text, name);
        if (!entry.isNull()) EXPECT_EQ(editor->character->animation->name, name);
        return name;
    };
    click(ANIMATIONS);
    fill(NAME, "hey");
    click(ADD);
    EXPECT_EQ(playing(), "idle");
    // S goes on to "hey" and UP moves it, which gives the offset 0,1 that is looked for further
    // down.
    player->press("S");
    player->press("UP");
    EXPECT_EQ(playing(), "hey");
    fill(NAME, "idle"); // goes to the end of the list
    click(ADD);
    EXPECT_EQ(playing(), "hey");
    // Adding a known name replaces its entry. "hey" moves up to index 0 and curAnim has to follow,
    // while "idle" at index 1 keeps its unknown key and its offsets.
    EXPECT_EQ(editor->characterFile.animations[1]["mood"], "good");
    EXPECT_EQ(editor->character->animOffsets["idle"].join(","), "7,-8");
    fill(NAME, "hey");
    fill(PREFIX, "nobody"); // without pictures
    click(ADD);
    // "hey" now finds no frames and cannot play, so the editor turns to "idle", but the offset of
    // "hey" is not lost.
    EXPECT_EQ(playing(), "idle");
    EXPECT_EQ(editor->character->animOffsets["hey"].join(","), "0,1");
    click(REMOVE);
    // The field still says "hey", which is no longer in the list, so nothing else may be removed.
    click(REMOVE); // an impatient second click
    EXPECT_EQ(playing(), "idle");
    fill(NAME, "idle");
    click(REMOVE);
    EXPECT_EQ(playing(), "");
    EXPECT_EQ(editor->animationDropDown->selectedLabel, "NO ANIMATIONS");
    // With an empty list these keys have nothing to act on and must do no harm; adding works again
    // afterwards.
    for (const char* key : {"W", "S", "T", "LEFT", "SPACE"}) player->press(key);
    click(ADD);
    EXPECT_EQ(editor->characterFile.animations.length, 1);
}

TEST_F(CharacterEditor, ReadsIndicesHoweverTheyAreTyped) {
    open("crab");
    click(ANIMATIONS);
    // Pairs of what is typed and what is kept. Spaces, empty parts, negative numbers and words
    // fall out, "1x" counts as 1, and order and repeats stay.
    const std::pair<const char*, const char*> texts[] = {
        {"", ""}, {"1", "1"}, {" 1, 0 ,1", "1,0,1"}, {"1,,0", "1,0"}, {"-1,1", "1"}, {"a,1x", "1"}};
    for (auto [typed, read] : texts) {
        fill(INDICES, typed);
        click(ADD);
        EXPECT_EQ(editor->characterFile.animations[0].indices.join(","), read) << typed;
        // The field is rewritten too, so it shows what was understood.
        EXPECT_EQ(editor->animationIndicesInputText->text, read) << typed;
    }
}

TEST_F(CharacterEditor, SheetsThatAreMissingOrRedrawn) {
    open("crab");
    fill(IMAGE, "cra");
    click(RELOAD_IMAGE);
    player->frame();
    EXPECT_EQ(editor->textAnim->text, "idle (ERROR!)");
    EXPECT_FALSE(editor->character->graphic);
    // The sheet changes under the open editor. The new width of 120 instead of 300 shows that
    // reloading reads the file again and not a kept copy.
    write("mods/images/crab.txt", "crab idle_0 = 0 0 120 80\n");
    fill(IMAGE, "crab");
    click(RELOAD_IMAGE);
    EXPECT_EQ(editor->textAnim->text, "idle");
    EXPECT_EQ(editor->character->width, 120);

    open("characters/clack");
    EXPECT_EQ(editor->textAnim->text, "idle");
    const std::string atlas = "mods/images/characters/clack/Animation.json";
    // Once the animation is renamed in the atlas, the prefix "crab idle" matches nothing.
    write(atlas, String(read(atlas)).replace("crab idle", "crab rests").std());
    click(RELOAD_IMAGE);
    EXPECT_EQ(editor->textAnim->text, "idle (ERROR!)");

    fs::create_directories("mods/images/icons");
    fs::copy_file("assets/images/icons/gf.png", "mods/images/icons/crab.png");
    open("crab", R"("healthicon": "crab", )");
    // Kept as a number, because reloading replaces the icon's graphic.
    const int width = editor->leHealthIcon->graphic->width;
    fs::copy_file("mods/images/crab.png", "mods/images/icons/crab.png", fs::copy_options::overwrite_existing);
    click(RELOAD_IMAGE);
    EXPECT_NE(editor->leHealthIcon->graphic->width, width);
}

} // namespace
