#include "play/stages/built_in_stages.h"

extern const BuiltInEvent phillyGlow;

extern const BuiltInStage phillyStage = {.name = "philly", .events = {&phillyGlow, 1}};
