#include "play/stages/built_in_stages.h"

static const BuiltInEvent events[] = {{
    .name = "BG Freaks Expression",
    .happen = [](PlayState& play, const String&, const String&) { play.bgGirls->swapDanceType(); },
    .hasProps = [](const PlayState& play) { return bool(play.bgGirls); },
}};

extern const BuiltInStage schoolStage = {.name = "school", .girlfriend = "gf-pixel", .events = events};
