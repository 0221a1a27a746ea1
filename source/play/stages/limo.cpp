#include "play/stages/built_in_stages.h"

static const BuiltInEvent events[] = {{
    .name = "Kill Henchmen",
    .happen = [](PlayState& play, const String&, const String&) { play.killHenchmen(); },
    .hasProps = [](const PlayState& play) { return bool(play.grpLimoDancers); },
    .lead = 280,
}};

static void setMotion(PlayState& play, bool runs) {
    if (play.carTimer && !play.carTimer->finished) play.carTimer->active = runs;
}

extern const BuiltInStage limoStage = {
    .name = "limo", .girlfriend = "gf-car", .events = events, .setMotion = setMotion};
