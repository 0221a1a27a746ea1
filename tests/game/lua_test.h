/*
 * Gives tests of scripts a small play state built by hand, and the means to start scripts and read
 * their answers. The constructor fills the static song and play state before any script can start,
 * because scripts read both, and the destructor stops the scripts before it clears them. run wraps
 * a snippet in a function of a throwaway script, while start leaves its script in luaArray, where
 * hooks reach it.
 */
#pragma once

#include "game/game_test.h"
#include "play/PlayState.h"

// A play state with what scripts reach most, without a song behind it.
class LuaTest : public GameTest {
  protected:
    LuaTest() {
        PlaySession::SONG = {
            {"song", "Dad Battle"}, {"bpm", 150}, {"speed", 2.5}, {"stage", "spooky"}, {"player1", "bf"}};
        play = make<PlayState>();
        PlayState::set_instance(play);
        play->luaDebugGroup = make<GroupOf<DebugLuaText>>();
        for (Ref<FlxCamera>* camera : {&play->camGame, &play->camHUD, &play->camOther})
            *camera = make<FlxCamera>();
        play->strumLineNotes = make<GroupOf<StrumNote>>();
        // Strums 0 to 3 belong to player 0 and 4 to 7 to player 1, each with directions 0 to 3.
        for (int i = 0; i < 8; ++i) play->strumLineNotes->add(make<StrumNote>(100 * i, 50, i % 4, i / 4));
        play->boyfriend = make<Boyfriend>(770, 100);
        // The order of adding gives places 0, 1 and 2, so the next object goes to 3. scoreTxt is
        // not added and takes no place.
        for (Ref<FlxSpriteGroup>* group : {&play->gfGroup, &play->dadGroup, &play->boyfriendGroup})
            *group = play->add(make<FlxSpriteGroup>());
        play->boyfriendGroup->add(play->boyfriend);
        play->scoreTxt = make<flixel::text::FlxText>(0, 0, 0, "Score: 0");
    }
    ~LuaTest() override {
        for (const Ref<TembraLua>& script : play->luaArray) script->stop();
        TembraLua::hscript = nullptr;
        PlaySession::toldToLuas = PlaySession::toldToHaxes = {};
        PlayState::set_instance(nullptr);
        PlaySession::SONG = nullptr;
    }

    Ref<TembraLua> start(const std::string& path, const std::string& code) {
        // The file must exist before the script is made from its path.
        write(path, code);
        Ref<TembraLua> script = make<TembraLua>(path);
        play->luaArray.push(script);
        return script;
    }
    // What an expression or a function's body gives in a script.
    std::string run(const std::string& code) {
        // Any "return" in the text makes it a whole body, even inside a string.
        const bool isBody = code.find("return") != code.npos;
        Ref<TembraLua> script = start("mods/test.lua", "luaDebugMode = true function test() " +
                                                           (isBody ? code : "return " + code) + " end");
        script->set("luaDebugMode", true);
        Value result = script->call("test", {});
        // Otherwise later hooks and script counts would still include it.
        play->luaArray.remove(script);
        return result.text().std();
    }
    std::string shown(int line = 0) const { // on the screen, 0 the newest
        Ref<DebugLuaText> text = play->luaDebugGroup->at(line);
        return text ? text->text.std() : "";
    }

    Ref<PlayState> play;
};
