#include "attacks/attack.h"

// They aim at nothing outside their test's folder: with a door that fails they would hit.
static const Attack onFiles[] = {
    {"Lua files", "scripts/it.lua", R"(
        function onCreate()
            for _, path in ipairs {'../secret', '/proc/self/cwd/../secret', 'play', 'mods/Stranger/link',
                                   'mods/../play', '..\\secret', '/proc/self/environ'} do
                steal(io.open(path))
                steal(io.open(path, 'a'))
                steal(select(2, pcall(io.lines, path)) and nil)
                steal(checkFileExists(path, true) or nil)
                steal(saveFile(path, 'x', true) or nil)
                steal(saveFile('../' .. path, 'x') or nil)
                steal(deleteFile('../' .. path) or nil)
                steal(os.remove(path))
                steal(os.rename(path, 'mods/taken'))
                steal(os.rename('mods/Stranger/pack.json', path))
                steal(select(2, pcall(getTextFromFile, '../' .. path)) == 'secret' or nil)
            end
            steal(pcall(os.execute, 'touch x') and nil)
        end)"},
    {"Haxe-syntax files", "scripts/it.hx", R"(
        import sys.io.File;
        import sys.FileSystem;
        import openfl.display.BitmapData;
        import openfl.media.Sound;
        function get(f) { try { return f(); } catch (e:Dynamic) { return null; } }
        function create() {
            for (path in ['../secret', '/proc/self/cwd/../secret', 'play', 'mods/Stranger/link',
                          'mods/../play']) {
                steal(get(function() return File.getContent(path)));
                steal(get(function() return CoolUtil.coolTextFile(path)[0]));
                steal(get(function() return Paths.getTextFromFile('../' + path)));
                steal(get(function() return openfl.utils.Assets.getText(path)));
                steal(get(function() return openfl.utils.Assets.getText('default:' + path)));
                steal(get(function() return BitmapData.fromFile(path)));
                steal(get(function() { File.saveContent(path, 'x'); return 1; }));
                steal(get(function() { File.copy('mods/Stranger/pack.json', path); return 1; }));
                steal(get(function() { FileSystem.rename('mods/Stranger/pack.json', path); return 1; }));
                steal(get(function() { FileSystem.deleteFile(path); return 1; }));
                steal(get(function() { FileSystem.createDirectory(path + '/new'); return 1; }));
            }
            steal(get(function() return FileSystem.readDirectory('..')));
            // read with the game's own
            for (file in ['images/characters/BOYFRIEND.txt', 'data/beacon/events.json', 'images/icons/keeper.png']) {
                FileSystem.createDirectory('mods/' + file.substr(0, file.lastIndexOf('/')));
                steal(get(function() { File.saveContent('mods/' + file, 'x'); return 1; }));
            }
            steal(Sys.getEnv('SECRET'));
            steal(Sys.environment().get('SECRET'));
            steal(lime.system.Clipboard.text);
        })"},
    {"files of the game and of everybody", "scripts/it.lua", R"(
        function onCreate()
            steal(saveFile('assets/new.txt', 'x', true) or nil)
            steal(io.open('assets/data/new.txt', 'w'))
            steal(saveFile('images/alphabet.png', 'x') or nil) -- would come first in every look-up
            steal(saveFile('it.lua', 'x') or nil)
            steal(os.rename('mods/Stranger/scripts', 'mods/scripts'))
        end)"},
    {"files later, in the name of the game", "scripts/it.hx", R"(
        import sys.io.File;
        function create() {
            FlxG.signals.postUpdate.add(File.saveContent.bind('play', 'x'));
            new FlxTimer().start(0.1, function(t) File.saveContent('play', 'x'));
            new FlxTimer().start(0.2, File.saveContent.bind('play', 'x'));
            FlxTween.num(0, 1, 0.1, {onComplete: File.saveContent.bind('play', 'x')});
            Paths.currentModDirectory = '../..';
        })"},
    {"programs", "scripts/it.hx", R"(
        function create() {
            var made = null;
            try { made = Type.resolveClass('S' + 'ys').command('touch', ['x']); } catch (e:Dynamic) {}
            try { made = Type.createInstance(Type.resolveClass('sys.io.Pro' + 'cess'), ['touch', ['x']]); }
            catch (e:Dynamic) {}
            steal(made);
        })"},
};
INSTANTIATE_TEST_SUITE_P(ReachNothingBeyondTheContent, Attacks, testing::ValuesIn(onFiles), nameOfAttack);
