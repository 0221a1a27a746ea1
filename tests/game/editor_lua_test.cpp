/*
 * Runs small Lua note type scripts through EditorLua, on a state whose first member is a group of
 * two receptors. start writes the code to a file and makes the script from it, which already runs
 * onCreate, so the effects can be checked right after.
 */
#include "editors/EditorLua.h"
#include "game/game_test.h"
#include "objects/StrumNote.h"
#include "song/PlaySession.h"

using editors::EditorLua;

namespace {

struct EditorLuaTest : GameTest {
    EditorLuaTest() {
        PlaySession::SONG = Record{{"song", "Tune"}, {"bpm", 120}};
        receptors = FlxG::state->add(make<GroupOf<StrumNote>>());
        for (int lane = 0; lane < 2; ++lane) receptors->add(make<StrumNote>(100 * lane, 0, lane, 0));
    }
    // SONG is static and would otherwise reach into later tests.
    ~EditorLuaTest() override { PlaySession::SONG = nullptr; }
    Ref<EditorLua> start(const char* code) {
        write("mods/custom_notetypes/type.lua", code);
        return make<EditorLua>("mods/custom_notetypes/type.lua");
    }
    Ref<GroupOf<StrumNote>> receptors;
};

TEST_F(EditorLuaTest, NoteTypesDressWhatIsOnTheScreen) {
    Ref<EditorLua> script = start(R"(function onCreate()
        colour = getColorFromHex('FF0000')
        found = songName .. bpm .. getPropertyFromGroup('members', 0, 'length')
        setProperty('persistentUpdate', inChartEditor)
        removeFromGroup('members', 0, true)
    end)");
    // The name "Tune", the tempo 120 and the group's length 2, joined as text.
    EXPECT_EQ(script->lua->get("found"), Value("Tune1202"));
    // Six hex digits get full opacity in front: FF0000 becomes FFFF0000.
    EXPECT_EQ(script->lua->get("colour").toInt(), int(0xFFFF0000));
    EXPECT_TRUE(FlxG::state->persistentUpdate);
    EXPECT_FALSE(FlxG::state->members.contains(receptors));
    script->stop();
    // Calling a stopped script does no harm and gives the answer that lets the caller go on.
    EXPECT_EQ(script->call("onCreate", {}), EditorLua::Function_Continue);
}

TEST_F(EditorLuaTest, FaultsAreToldAndEndOnlyTheScript) {
    // Code that can't be parsed leaves lua null, while a fault inside onCreate is logged with
    // function, file and line.
    EXPECT_FALSE(start("function (")->lua);
    EXPECT_NE(log.find("Error on .LUA script!"), log.npos);
    start("function onCreate() nobody.x = 1 end");
    EXPECT_NE(log.find("onCreate: mods/custom_notetypes/type.lua:1"), log.npos) << log;
}

} // namespace
