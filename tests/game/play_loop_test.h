/*
 * Sets up a small song in memory over silent music, starts a PlayState with it and runs frames up
 * to a given song time. Tests plan notes, call open or openSections, and then read the state
 * through play(), which is another one after each opening.
 */
#pragma once

#include "game/game_test.h"
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "settings/PlayerSettings.h"
#include "song/Conductor.h"
#include "support/silent_music.h"

struct PlannedNote {
    double time;
    int lane; // 0 to 3 are those of who sings the section
    double hold = 0;
    const char* type = "";
};

// A song of a few notes, 120 beats a minute, whose music is silence.
class PlayLoop : public GameTest {
  protected:
    PlayLoop() {
        ClientPrefs::gameplaySettings = {};
        PlayerSettings::init();
        ClientPrefs::reloadControls();
        write("assets/songs/silence/Inst.ogg", silentMusic(20));
    }

    // One section of 100 beats lasts 50 seconds, longer than the 20 seconds of music. So lanes 0
    // to 3 are the player's throughout and 4 to 7 the opponent's.
    void open(const std::vector<PlannedNote>& notes) { openSections({section(notes, 100, true)}); }
    void openSections(const Array<>& sections, const char* opponent = "dad", const char* stage = "stage") {
        PlaySession::SONG = Record{{"song", "silence"}, {"bpm", 120},          {"speed", 1},
                                   {"notes", sections}, {"events", Array<>()}, {"needsVoices", true},
                                   {"stage", stage},    {"player1", "bf"},     {"player2", opponent}};
        FlxG::switchState(make<PlayState>());
        // The switch takes effect in the next frame.
        frame();
        ASSERT_TRUE(player->isCurrent("PlayState"));
    }
    static Record section(const std::vector<PlannedNote>& notes, double beats, bool playerSings) {
        Array<> list;
        for (const PlannedNote& note : notes) list.push(Array<>{note.time, note.lane, note.hold, note.type});
        return {{"sectionNotes", list}, {"sectionBeats", beats}, {"mustHitSection", playerSings}};
    }
    // Receptors tell what they show only if they have pictures.
    void useSheet() {
        // Call this before open and once in a test, as creating a link that exists already throws.
        std::filesystem::create_directories("assets/images");
        for (const char* file : {"assets/images/NOTE_assets.png", "assets/images/NOTE_assets.xml"})
            std::filesystem::create_symlink(startFolder / file, file);
    }
    static std::string receptor(int lane) { return play()->playerStrums->at(lane)->animation->name.std(); }
    // Stops at the first frame at or past the time, so it can overshoot by up to a frame.
    static void playUntil(double songTime) {
        while (Conductor::songPosition < songTime) frame();
    }
    static Ref<PlayState> play() { return PlayState::get_instance(); }
};
