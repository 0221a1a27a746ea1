/*
 * Runs whole scripts through the parser and the interpreter, calls their functions by name and
 * compares all they trace with one expected text. runMod executes the script once, which sets up
 * its variables and functions, and then calls the hooks in order on the same Interp, so what one
 * hook changes is seen by the next. The traces arrive through the log listener and gather in a
 * shared string. The first error ends the run and is added to that string with its position.
 */
#include "hscript/interp.h"
#include "platform/log.h"
#include "runtime/reflect.h"

#include <gtest/gtest.h>

// Programs of the size and kind that mods bring.
namespace {

// Lives outside runMod because the listener captures nothing; runMod empties it before each
// script.
std::string traced;

std::string runMod(const char* code, std::initializer_list<std::pair<const char*, Array<>>> hooks) {
    traced.clear();
    // Cuts the prefix up to the first ": " and keeps later ones, so "step 16: strength 10" arrives
    // whole.
    platform::setLogListener(
        [](std::string_view line) { traced += std::string(line.substr(line.find(": ") + 2)) + "\n"; });
    Ref<hscript::Parser> parser = make<hscript::Parser>();
    parser->allowTypes = parser->allowMetadata = true;
    // Declared before the try, since the handler asks it for the position at which the script
    // stopped.
    Ref<hscript::Interp> interp = make<hscript::Interp>();
    try {
        interp->execute(parser->parseString(code));
        // An error leaves this loop, so the remaining hooks are not called.
        for (const auto& [name, arguments] : hooks) interp->callMethod(name, arguments);
    } catch (const Error& error) {
        traced += "error: " + error.message.std() + " at " + Value(interp->posInfos()).text().std();
    }
    // Reached after an Error too, so the listener does not outlast the script that it was set for.
    platform::setLogListener(nullptr);
    return traced;
}

// Step 16 selects the wild wave and step 17 returns without a trace. The update then moves each x
// by 10 * 0.5 * 4 = 20, to the left for odd lanes, and sets the weight of strum 3 to 1 + 3 / 2 =
// 2.5. The second note has no kind, so its comparison with null is false and nothing is traced for
// it, but as the second hit it triggers the report. Step 64 goes back to calm through the guard.
TEST(Mod, SwaysReceptorsAndReactsToSteps) {
    EXPECT_EQ(runMod(R"(
        import zoo.Animal;

        typedef Wave = {strength:Float, speed:Float, ?phase:Int};

        var strums:Array<Animal> = [for (i in 0...4) new Animal('strum$i', i)];
        var waves:Map<String, Wave> = ['calm' => {strength: 2, speed: 1}, 'wild' => {strength: 10, speed: 4, phase: 1}];
        var current:Wave = waves['calm'];
        var hits = 0, combo:Null<Int>;
        final LANES = ['left', 'down', 'up', 'right'];

        function update(elapsed:Float) {
            for (i => strum in strums) {
                var side = i % 2 == 0 ? 1 : -1;
                strum.spot.x += side * current.strength * elapsed * current.speed;
                strum.weight = (current.phase ?? 0) + i / 2;
            }
        }

        function stepHit(step:Int) {
            switch (step) {
                case 16, 32:
                    current = waves.get('wild');
                case n if (n % 64 == 0): current = waves['calm'];
                default: return;
            }
            trace('step $step: strength ${current.strength}');
        }

        function goodNoteHit(note:{lane:Int, ?kind:String}) {
            combo = (combo ?? 0) + 1;
            if (note.kind?.length > 0) trace('${note.kind} on ' + LANES[note.lane]);
            if (++hits == 2) report();
        }

        function report() {
            var rows = [for (s in strums) if (s.spot.x != 0) s.name + ':' + s.spot.x];
            trace(rows.join(' '), combo, strums[3].weight);
        }
    )",
                     {{"stepHit", {16}},
                      {"stepHit", {17}},
                      {"update", {0.5}},
                      {"goodNoteHit", {Record{{"lane", 2}, {"kind", "hurt"}}}},
                      {"goodNoteHit", {Record{{"lane", 0}}}},
                      {"stepHit", {64}}}),
              "step 16: strength 10\nhurt on up\nstrum0:20 strum1:-20 strum2:20 strum3:-20, 2, 2.5\nstep 64: "
              "strength 2\n");
}

// The comment, the empty line and "end" have no speaker, so parse gives null and next moves on;
// three lines remain. Double quotes do not interpolate, which keeps $name as it is. The closure in
// onEnd reads count when it runs, hence 3, and the angry mood replaces kim's first one without
// moving the key. The unknown method explode has to throw something that the script can catch.
TEST(Mod, RunsADialogue) {
    EXPECT_EQ(runMod(R"(
        var lines = "kim> Ready?\n# comment\nbo> Never, $name!\nkim:angry> ...\n\nend".split("\n");
        var moods = new Map<String, String>();
        var index = -1;
        var onEnd:Void->Void = null;

        /** Gives who, mood and text, or null for a line without any. */
        function parse(line:String) {
            var cut = line.indexOf('>');
            if (line.charAt(0) == '#' || cut < 0) return null;
            var who = line.substr(0, cut).split(':');
            return {who: who[0], mood: who.length > 1 ? who[1] : 'calm', text: line.substring(cut + 2)};
        }

        function next() {
            while (true) {
                index++;
                if (index >= lines.length) {
                    if (onEnd != null) onEnd();
                    return false;
                }
                var said = parse(lines[index]);
                if (said == null) continue;
                moods[said.who] = said.mood;
                trace(said.who.toUpperCase() + ' (' + said.mood + '): ' + said.text);
                return true;
            }
            return false;
        }

        function create() {
            var count = 0;
            onEnd = () -> {
                for (who in moods.keys()) trace(who + ' ends ' + moods[who] + ' after $count');
                try moods.explode() catch (e:Dynamic) trace('cannot explode');
            };
            while (next()) count++;
        }
    )",
                     {{"create", {}}}),
              "KIM (calm): Ready?\nBO (calm): Never, $name!\nKIM (angry): ...\nkim ends angry after 3\nbo "
              "ends calm after 3\ncannot explode\n");
}

TEST(Mod, KeepsParticlesAndScores) {
    EXPECT_EQ(runMod(R"(
        var particles = [];
        var random = {seed: 7, next: null};
        random.next = function(max:Int):Int {
            random.seed = (random.seed * 1103515245 + 12345) & 0x7fffffff;
            return (random.seed >>> 8) % max;
        };

        inline function spawn(x, y, ?life:Int = 3) particles.push({x: x, y: y, life: life, speed: random.next(5) + 1});

        function update(elapsed) {
            for (p in particles) {
                p.y += p.speed * elapsed;
                p.life--;
            }
            particles = particles.filter(p -> p.life > 0);
        }

        function create() {
            for (row in 0...3) for (column in 0...3) if (row != column) spawn(column, row, row + 1);
            particles.sort((a, b) -> a.x == b.x ? b.y - a.y : a.x - b.x);
            trace([for (p in particles) p.x * 10 + p.y].join(' '));
            do update(1) while (particles.length > 2);
            trace(particles.length, particles[0].life);
            particles[9].x = 1;
        }
    )",
                     {{"create", {}}}),
              "2 1 12 10 21 20\n2, 1\nerror: Null Object Reference at {fileName: script, lineNumber: 25}");
}

} // namespace
