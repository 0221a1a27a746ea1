/*
 * Runs typed text, portraits and both kinds of dialogue box in simulated time, with damaged or odd
 * input among the cases. The boxes report through callbacks: nextDialogueThing as the talk moves
 * on and finishThing at its end, and the tests count these calls while pressing the accept key.
 * DialogueTest writes its own portrait files, so tests that need real pictures have to call
 * useAssets first.
 */
#include "game/game_test.h"
#include "settings/PlayerSettings.h"
#include "song/PlaySession.h"
#include "widgets/DialogueBox.h"
#include "widgets/DialogueBoxVexil.h"

namespace {

struct DialogueTest : GameTest {
    // Without pictures: every part has to do without them.
    DialogueTest() {
        PlayerSettings::init();
        // The position lacks its second number, and null and 7 stand where animations belong.
        // Readers have to get past them, since "still" comes last.
        write("assets/images/dialogue/bf.json", R"({"dialogue_pos": "right", "position": [5], "animations": [
            {"anim": "talk", "loop_name": "mouth", "loop_offsets": [10, 20], "idle_name": "rest", "idle_offsets": [30, 40]},
            null, 7, {"anim": "still", "loop_name": "rest", "idle_name": "rest", "idle_offsets": [1, 2]}]})");
        write("assets/images/dialogue/ghost.json", "{no portrait");
    }
};

int lettersSeen(const TypedAlphabet& text) {
    return text.letters.filter([](const Ref<AlphaCharacter>& letter) { return letter->visible; }).length;
}

TEST_F(DialogueTest, TextTypesItself) {
    struct {
        double delay;
        int frames, seen; // of 60 a second
    } cases[] = {{0.1, 5, 0}, {0.1, 13, 2}, {0.001, 4, 4}, {0, 1, 6}, {-1, 1, 6}};
    // At 60 frames a second, 13 frames are 0.217 s, enough for two delays of 0.1 and so for two
    // letters. With a tiny delay a frame still shows one letter, and the space between "ab" and
    // "cd" costs none, so 4 frames show 4. A delay of zero or less shows all six in the first
    // frame.
    for (auto [delay, frames, seen] : cases) {
        Ref<TypedAlphabet> text = FlxG::state->add(make<TypedAlphabet>(0, 0, "ab cd ef", delay));
        EXPECT_EQ(lettersSeen(*text), 0);
        for (int i = 0; i < frames; ++i) frame();
        EXPECT_EQ(lettersSeen(*text), seen) << delay;
    }
}

TEST_F(DialogueTest, TextTellsOnceThatItIsComplete) {
    for (const char* line : {"", " ", "abc"}) {
        Ref<TypedAlphabet> text = FlxG::state->add(make<TypedAlphabet>(0, 0, line));
        int ends = 0;
        text->onFinish = [&] { ++ends; };
        player->wait(0.5);
        // Whether the text has already completed itself or is cut short here, the callback may
        // have run only once. An empty line and a lone space count as complete too.
        text->finishText();
        EXPECT_EQ(ends, 1) << line;
        // New text starts the typing afresh, so the same callback is due a second time.
        text->text = "another";
        EXPECT_FALSE(text->finishedText);
        text->finishText();
        EXPECT_EQ(lettersSeen(*text), 7);
        EXPECT_EQ(ends, 2);
    }
}

TEST_F(DialogueTest, PortraitsMoveWithTheirExpressions) {
    struct {
        const char* expression;
        bool isSilent;
        int x, y;
    } cases[] = {{"talk", false, 10, 20}, {"talk", true, 30, 40}, {"still", false, 1, 2}};
    // Only the first name has a readable file here. The others must end up with the offsets of bf,
    // yet keep the name they were asked for.
    for (const char* name : {"bf", "nobody", "../bf", "ghost"}) {
        DialogueCharacter portrait(0, 0, name);
        EXPECT_EQ(portrait.curCharacter, name);
        for (auto [expression, isSilent, x, y] : cases) {
            portrait.playAnim(expression, isSilent);
            EXPECT_EQ(portrait.offset.x, x) << expression;
            EXPECT_EQ(portrait.offset.y, y) << expression;
        }
    }
}

// Whatever is wrong with a file, the accept key leads to the end.
TEST_F(DialogueTest, BrokenFilesAreToldToTheirEnd) {
    // Only objects count as lines, even empty ones: the first case has six entries, of which two
    // are spoken. Fields of a wrong type or with unknown values don't cost a line.
    struct {
        const char* lines;
        int spoken;
    } cases[] = {
        {R"([null, {"text": "a"}, 3, "b", {}, null])", 2},
        {R"([{"portrait": "ghost", "expression": "none", "text": "", "speed": "fast", "boxState": "blue"}])",
         1},
        {R"([{"portrait": 7, "text": ["a"]}, {"portrait": "bf", "boxState": "angry", "speed": 1e99}])", 2},
    };
    for (auto [lines, spoken] : cases) {
        write("talk.json", std::string(R"({"dialogue": )") + lines + "}");
        Ref<DialogueBoxVexil> box =
            make<DialogueBoxVexil>(DialogueBoxVexil::parseDialogue("talk.json"), "no music");
        int further = 0, ends = 0;
        box->nextDialogueThing = [&] { ++further; };
        box->finishThing = [&] { ++ends; };
        FlxG::state->add(box);
        frame();
        for (int line = 0; line < spoken; ++line) {
            // One press for each line has to be enough after this wait, whatever speed the file
            // asks for.
            player->wait(0.3);
            player->press("ENTER");
        }
        player->wait(2);
        // This box calls nextDialogueThing between lines only, so two lines give one call and a
        // single line none.
        EXPECT_EQ(further, spoken - 1) << lines;
        EXPECT_EQ(ends, 1) << lines;
        EXPECT_EQ(box->members.length, 0);
    }
}

// Four rows, with long words where they end.
TEST_F(DialogueTest, LongTalkStaysInItsBubble) {
    useAssets();
    constexpr double RIM = 24;
    for (const char* speaker : {"dad", "gf", "bf"})
        for (const char* shape : {"normal", "angry"}) {
            const Record line{{"portrait", speaker},
                              {"boxState", shape},
                              {"text",
                               "Whenever the wind blows from the harbour wall, everybody on the "
                               "promenade wonders whether somebody lost a trumpet down there, and then."}};
            Ref<DialogueBoxVexil> talk = make<DialogueBoxVexil>(Record{{"dialogue", Array<>{line}}});
            FlxG::state->add(talk);
            player->wait(1);
            const FlxSprite& bubble = *talk->box;
            // The offset is taken off to get the drawn position, and 5% of the frame is left out
            // at the far side. With x 100, offset 50 and a frame 1000 wide, the edge is at 50 +
            // 950 = 1000, and letters have to end before 976.
            const double right = bubble.x - bubble.offset.x + bubble.frameWidth * 0.95;
            const double bottom = bubble.y - bubble.offset.y + bubble.frameHeight * 0.95;
            EXPECT_EQ(talk->daText->rows, 4);
            EXPECT_EQ(bubble.flipX, speaker == std::string("dad")) << "its tip points at who speaks";
            for (const Ref<AlphaCharacter>& letter : talk->daText->letters) {
                EXPECT_LT(letter->x + letter->width, right - RIM) << speaker << " " << shape;
                EXPECT_LT(letter->y + letter->height, bottom - RIM) << speaker << " " << shape;
            }
            FlxG::state->remove(talk);
        }
}

TEST_F(DialogueTest, PixelTalksEndToo) {
    // A speaker stands between two leading colons, and later colons belong to the text: ":dad:One:
    // two" is dad saying "One: two". Without a leading colon the speaker stays null and the whole
    // line is text, while "::" gives an empty name. An empty list ends without any key.
    struct {
        const char* song;
        Array<String> lines;
        const char* speakers;
        bool bringsMusic;
    } cases[] = {
        {"Senpai", {":dad:One: two", "no: speaker", "::\\o/"}, "dad One: two|null no: speaker| \\o/|", true},
        {"Thorns", {":bf:Bip"}, "bf Bip|", true},
        {"a mod's", {""}, "null |", false}, // whose song plays on
        {"Roses", {}, "", false},
    };
    for (const auto& [song, lines, speakers, bringsMusic] : cases) {
        PlaySession::SONG = ChartData{Record{{"song", song}}};
        // Cleared so that music found at the end can only have been started during this case.
        FlxG::sound->music = nullptr;
        // The box gets a copy of its own, because the loop below still needs the number of lines.
        Ref<DialogueBox> box = make<DialogueBox>(false, lines.copy());
        String spoken = "";
        int ends = 0;
        // Unlike in the other box, this is called for the first line too. The line being spoken is
        // at the front of dialogueList by then, with its speaker already cut off.
        box->nextDialogueThing = [&] {
            spoken = spoken + box->curCharacter + " " + box->dialogueList[0] + "|";
        };
        box->finishThing = [&] { ++ends; };
        FlxG::state->add(box);
        player->wait(0.1);
        for (int line = 0; line < lines.length; ++line) {
            player->press("ENTER");
            player->press("ENTER");
        }
        player->wait(1.6);
        EXPECT_EQ(spoken, speakers);
        EXPECT_EQ(ends, 1) << song;
        EXPECT_EQ(bool(FlxG::sound->music), bringsMusic) << song;
        EXPECT_FALSE(box->alive);
    }
}

} // namespace
