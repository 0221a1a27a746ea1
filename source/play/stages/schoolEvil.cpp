#include "play/stages/built_in_stages.h"

static void showGhouls(PlayState& play, const String&, const String&) {
    play.bgGhouls->dance(true);
    play.bgGhouls->visible = true;
}

static const BuiltInEvent events[] = {{
    .name = "Trigger BG Ghouls",
    .happen = showGhouls,
    .hasProps = [](const PlayState& play) { return bool(play.bgGhouls); },
}};

extern const BuiltInStage schoolEvilStage = {
    .name = "schoolEvil", .girlfriend = "gf-pixel", .events = events};
