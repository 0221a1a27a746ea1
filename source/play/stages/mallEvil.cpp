#include "play/stages/built_in_stages.h"

extern const BuiltInStage mallEvilStage = {.name = "mallEvil", .girlfriend = "gf-christmas"};
