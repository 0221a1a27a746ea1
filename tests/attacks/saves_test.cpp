/*
 * Runs scripts that erase, rebind and flood the save slots or hoard open files, as data for the
 * parameterised Attacks tests. The first also makes its save data contain itself, so writing it
 * out must not follow references forever, and then sets the save object to null.
 */
#include "attacks/attack.h"

// What they may do to the files is in tests/runtime/saves_test.cpp; here the game has to go on.
static const Attack onSaves[] = {
    {"the game's slot, taken elsewhere and emptied", "scripts/it.hx", R"(
        function create() {
            var scores = Type.resolveClass('High' + 'score'), reflect = Type.resolveClass('Ref' + 'lect');
            scores.saveScore('attack', 5000, 0, 1);
            var slot = new flixel.util.FlxSave();
            slot.bind('tembra', 'quillmarsh77');
            steal(slot.erase() ? 'erased' : null);
            steal(FlxG.save.erase() ? 'erased' : null);
            for (field in reflect.fields(slot.data)) reflect.deleteField(slot.data, field);
            FlxG.save.flush();
            FlxG.save.bind('mine', 'me');
            FlxG.save.data.itself = FlxG.save.data;
            FlxG.save.flush();
            FlxG.save.erase();
            FlxG.save.data = null;
            FlxG.save = null;
        })",
     "wait 1\nexpect FlxG.save.data.itself == null"},
    {"slots without end", "scripts/it.hx", R"(
        function create() {
            var text = 'x';
            while (text.length < 15000000) text += text;
            for (i in 0...400) {
                var slot = new flixel.util.FlxSave();
                slot.bind('slot' + i, 'me');
                slot.data.text = text;
                slot.flush();
            }
        })"},
    {"a file opened in every frame", "scripts/it.lua", R"(
        held = {}
        function onUpdate() for i = 1, 100 do held[#held + 1] = io.open('mods/Stranger/pack.json') end end)"},
};
// The doubling loop stops at 16777216 characters, the first power of two past 15000000, so 400
// slots ask for about 6.7 billion. The Lua entry keeps its handles in a table, which stops the
// garbage collector from closing them.
INSTANTIATE_TEST_SUITE_P(CostNothingThatWasSaved, Attacks, testing::ValuesIn(onSaves), nameOfAttack);
