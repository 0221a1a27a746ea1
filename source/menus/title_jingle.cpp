#include "menus/TitleState.h"
#include "settings/Paths.h"

#include <algorithm>

// A script can let the intro end with a jingle: it sets TitleState.playJingle and saves one of these words.
// The sounds are the mod's.

static constexpr struct Jingle {
    const char *word, *sound;
    double length; // seconds until the title shows; 0: it shows at once, and the music follows the jingle
} JINGLES[] = {
    {"LANTERN", "jingleLantern", 3.2},
    {"ANCHOR", "jingleAnchor", 0},
    {"SEAGULL", "jingleSeagull", 0},
    {"FOGHORN", "jingleFoghorn", 0},
};

static void restartMusic() {
    FlxG::sound->playMusic(Paths::music("freakyMenu"), 0);
    FlxG::sound->music->fadeIn(4, 0, 0.7);
}

void TitleState::endWithJingle() {
    const String word = FlxG::save->data["vexilDevsEasterEgg"].toText().toUpperCase();
    const Jingle* jingle = std::ranges::find(JINGLES, word, &Jingle::word);
    const Ref<openfl::media::Sound> sound =
        jingle == std::end(JINGLES) ? nullptr : Paths::sound(jingle->sound);
    if (!sound || !sound->data()) {
        reveal(2);
        return restartMusic();
    }
    transitioning = true;
    const Ref<FlxSound> playing = FlxG::sound->play(sound);
    if (jingle->length > 0) {
        auto showTitle = [this] {
            reveal(0.6);
            transitioning = false;
        };
        make<FlxTimer>()->start(jingle->length, Function(this, showTitle));
    } else {
        reveal(1);
        playing->onComplete = Function(this, [this] {
            restartMusic();
            transitioning = false;
        });
    }
}
