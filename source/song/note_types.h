#pragma once

#include "prelude.h"

// The types of notes that the game knows. Old charts name them by their place here.
inline Array<String> noteTypeList = {"", "Alt Animation", "Hey!", "Hurt Note", "GF Sing", "No Animation"};
