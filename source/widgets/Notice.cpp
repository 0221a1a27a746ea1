#include "widgets/Notice.h"

#include "song/PlaySession.h"
#include "widgets/game_text.h"
#include "widgets/menu_parts.h"

static constexpr int HEIGHT = 48, FROM_BOTTOM = 96;

Notice::Notice() : FlxSpriteGroup(0, FlxG::height - FROM_BOTTOM) {
    strip = add(blackStrip(0, HEIGHT, 0.9));
    text = add(makeText(0, 0, FlxG::width, "", {.size = 24}));
    scrollFactor.set(0, 0);
    alpha = 0;
    if (const String line = std::exchange(PlaySession::notice, nullptr); !line.isNull()) say(line);
}

void Notice::say(const String& line, bool stays) {
    text->text = line;
    text->y = y + (HEIGHT - text->height) / 2;
    hide();
    alpha = 1;
    if (!stays) FlxTween::tween(this, {{"alpha", 0}}, 0.5, {{"startDelay", 2.5}});
}

void Notice::hide() {
    FlxTween::cancelTweensOf(this);
    alpha = 0;
}
