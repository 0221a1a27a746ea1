/*
 * Plays songs with the real assets and checks what a player would notice: poses, rating pictures,
 * sounds, colours on the screen and which tracks play. Some checks compare the graphic of a sprite
 * with the one that Paths gives for a name, others read pixels from a picture of the whole screen.
 * The tracks are still silence, so the sounds asked about come from the game itself. Health and
 * settings are also changed in the middle of a song, and the effect is looked for after a frame or
 * more.
 */
#include "game/play_loop_test.h"

#include "play/GameOverSubstate.h"
#include "settings/Paths.h"

namespace {

// A song with the game's own figures, pictures and sounds.
struct SeenAndHeard : PlayLoop {
    SeenAndHeard() {
        useAssets();
        for (const char* track : {"Inst", "Voices"})
            write("mods/songs/silence/" + std::string(track) + ".ogg", silentMusic(20));
    }

    static String pose() { return play()->boyfriend->animation->name; }
    static bool showsRating(const char* picture) { return play()->rating->graphic == Paths::image(picture); }
    // The digits of the combo have no member of their own to ask, so all members are searched for
    // the picture.
    static bool showsDigit(const char* picture) {
        for (const Ref<FlxBasic>& member : play()->members)
            if (const Ref<FlxSprite> digit = cast<FlxSprite>(member);
                digit && digit->graphic == Paths::image(picture))
                return true;
        return false;
    }
};

TEST_F(SeenAndHeard, HitsAndMisses) {
    ClientPrefs::hitSounds = "VORP";
    open({{1000, 0}, {1500, 1}, {2000, 2}, {2500, 0, 0, "Hey!"}, {3000, 3, 600}});
    // Has to happen before the note appears, while it is still in the list of those to come. The
    // first hit is then silent and the second one heard.
    play()->unspawnNotes[0]->hitsoundDisabled = true;
    player->pressAt(1000, "LEFT");
    EXPECT_EQ(pose().std(), "singLEFT");
    EXPECT_TRUE(showsRating("marv"));
    EXPECT_EQ(play()->grpNoteSplashes->countLiving(), 1);
    EXPECT_FALSE(isHeard("hitsounds/vorp"));
    player->pressAt(1560, "DOWN");
    EXPECT_TRUE(isHeard("hitsounds/vorp"));
    EXPECT_EQ(pose().std(), "singDOWN");
    EXPECT_TRUE(showsRating("good"));
    // The combo is 2 after the second hit. A good hit makes no splash, and the one from the first
    // note is over by now.
    EXPECT_TRUE(showsDigit("num2"));
    EXPECT_EQ(play()->grpNoteSplashes->countLiving(), 0);
    while (play()->songMisses == 0) frame();
    EXPECT_EQ(pose().std(), "singUPmiss");
    // The miss of the note at 2000 silences the voices, and the hits after it bring them back to
    // 1.
    EXPECT_EQ(play()->vocals->volume, 0);
    player->pressAt(2500, "LEFT");
    EXPECT_EQ(pose().std(), "hey");
    player->pressAt(3000, "RIGHT", 600);
    EXPECT_EQ(play()->vocals->volume, 1);
}

TEST_F(SeenAndHeard, KeysWithoutANote) {
    open({});
    player->pressAt(1000, "LEFT");
    EXPECT_EQ(play()->songMisses, 0);
    // Changed while the song runs: the same press on an empty lane is free before this line and a
    // miss after it.
    ClientPrefs::ghostTapping = false;
    player->pressAt(1500, "LEFT");
    EXPECT_EQ(pose().std(), "singLEFTmiss");
    EXPECT_TRUE(isHeard("missnote1") || isHeard("missnote2") || isHeard("missnote3"));
    EXPECT_EQ(play()->songMisses, 1);
    EXPECT_EQ(play()->songScore, -10);
    // Such a press costs 0.05, a little more than the 0.0475 of a note that went by.
    EXPECT_NEAR(play()->health, 0.95, 1e-9);
    EXPECT_EQ(play()->vocals->volume, 0);
}

TEST_F(SeenAndHeard, HoldsEndAtTheirReceptor) {
    for (const bool isDown : {false, true}) {
        ClientPrefs::downScroll = isDown;
        open({{500, 3, 600}});
        player->pressAt(500, "RIGHT", 600);
        playUntil(800);
        // Halfway through the hold its pieces are cut at the middle of the receptor, so that
        // nothing shows beyond it.
        const double middle = play()->playerStrums->at(3)->y + Note::swagWidth / 2;
        int cut = 0;
        for (const Ref<Note>& note : play()->notes->all()) {
            if (!note || !note->clipRect) continue;
            // The cut is measured in the picture's own pixels, so it is scaled before it is added
            // to the note's place. With notes from below the picture is cut at its top, where the
            // rectangle begins; from above, where the rectangle ends.
            const double end = isDown ? note->clipRect->height : note->clipRect->y; // the picture hangs then
            EXPECT_NEAR(note->y + end * note->scale.y, middle, 1);
            ++cut;
        }
        // Makes sure that at least one piece was cut and the loop did check something.
        EXPECT_GT(cut, 0);
    }
}

TEST_F(SeenAndHeard, TimeHealthAndWhoIsWho) {
    write("mods/scripts/bar.lua", "function onSongStart() setTimeBarColors('FF0000', '0000FF') end");
    open({});
    playUntil(4500);
    // Of 20 seconds 4.5 have passed: 15.5 are left and show as 0:15, and the time elapsed shows as
    // 0:04.
    EXPECT_EQ(play()->timeTxt->text.std(), "0:15");
    ClientPrefs::timeBarType = "Time Elapsed";
    frame();
    EXPECT_EQ(play()->timeTxt->text.std(), "0:04");

    const kavo::SmoothBar& bar = *play()->healthBar;
    const platform::Image picture = player->picture();
    // Reads one pixel at half the height of a bar, at a given part of its width, and writes it in
    // the form in which the characters keep their colours.
    auto colourAt = [&](double part, const flixel::ui::FlxBar& bar) {
        const FlxColor colour =
            int(picture.pixel(int(bar.x + bar.width * part), int(bar.y + bar.height / 2)));
        return Array<int>{colour.red, colour.green, colour.blue}.join(" ").std();
    };
    EXPECT_EQ(colourAt(0.1, bar), play()->dad->healthColorArray.join(" ").std());
    EXPECT_EQ(colourAt(0.9, bar), play()->boyfriend->healthColorArray.join(" ").std());
    EXPECT_EQ(colourAt(0.1, *play()->timeBar), "255 0 0"); // it has passed
    EXPECT_EQ(colourAt(0.9, *play()->timeBar), "0 0 255");
    // Health is still 1 here, which puts the border in the middle of the bar with an icon on
    // either side.
    const double border = bar.x + bar.width / 2;
    EXPECT_LT(play()->iconP2->getMidpoint()->x, border);
    EXPECT_GT(play()->iconP1->getMidpoint()->x, border);

    const auto faces = [](double health) { // 1 is the losing one
        play()->health = health;
        // Half a second gives the icons time to follow the new health.
        playUntil(Conductor::songPosition + 500);
        return std::pair<int, int>(play()->iconP1->animation->curAnim->curFrame,
                                   play()->iconP2->animation->curAnim->curFrame);
    };
    EXPECT_EQ(faces(0.3), std::pair(1, 0));
    const double losing = play()->iconP1->x;
    EXPECT_EQ(faces(1), std::pair(0, 0));
    EXPECT_EQ(faces(1.7), std::pair(0, 1));
    // More health for the player pushes the border, and the icon with it, to the left.
    EXPECT_LT(play()->iconP1->x, losing);
}

TEST_F(SeenAndHeard, TheHudShakesByItself) {
    open({});
    playUntil(1000);
    // Without the game's picture behind it the screen is black up to the first receptor, so the
    // search from the left along row 100 finds its edge.
    play()->camGame->visible = false;
    const auto leftEdge = [&] { // of the first receptor
        const platform::Image picture = player->picture();
        int x = 0;
        while (x < FlxG::width && (picture.pixel(x, 100) & 0xFFFFFF) == 0) ++x;
        return x;
    };
    const int place = leftEdge();
    // The search gives the full width if it finds nothing, and then a shake could not be seen
    // either.
    EXPECT_LT(place, FlxG::width);
    play()->triggerEventNote("Screen Shake", "", "0.5, 0.05");
    bool hasMoved = false; // by chance not in each frame
    for (int i = 0; i < 10; ++i, frame()) hasMoved |= leftEdge() != place;
    EXPECT_TRUE(hasMoved);
}

TEST_F(SeenAndHeard, CountInPauseAndDefeat) {
    open({});
    std::vector<std::string> counts;
    while (play()->startingSong) {
        frame();
        // A sound may be heard in several frames, so it is noted the first time only. The list
        // then has the order in which the counts began.
        for (const char* count : {"intro3", "intro2", "intro1", "introGo"})
            if (isHeard(count) && !std::ranges::count(counts, count)) counts.push_back(count);
    }
    EXPECT_EQ(counts, (std::vector<std::string>{"intro3", "intro2", "intro1", "introGo"}));

    const auto tracksPlay = [] {
        return std::pair<bool, bool>(FlxG::sound->music->playing, play()->vocals->playing);
    };
    playUntil(500);
    EXPECT_EQ(tracksPlay(), std::pair(true, true));
    player->press("ENTER");
    EXPECT_EQ(tracksPlay(), std::pair(false, false));
    player->press("ENTER");
    EXPECT_EQ(tracksPlay(), std::pair(true, true));

    play()->health = 0;
    frame();
    // Defeat stops both tracks at once. The music of the defeat comes later through the same music
    // object, so its buffer has to be compared as well.
    EXPECT_EQ(tracksPlay(), std::pair(false, false));
    EXPECT_TRUE(isHeard("mtt_loss_sfx"));
    const auto musicPlays = [] {
        return FlxG::sound->music->playing && FlxG::sound->music->buffer == Paths::music("gameOver");
    };
    EXPECT_TRUE(player->untilTrue(musicPlays, 5));
    const Ref<FlxPoint> fallen = GameOverSubstate::instance->boyfriend->getGraphicMidpoint();
    player->wait(6);
    // The scroll is the left edge of the view, so half the width is added to get the middle, which
    // must have come to rest on the fallen player.
    EXPECT_NEAR(FlxG::camera->scroll.x + FlxG::width / 2, fallen->x, 10);
}

} // namespace
