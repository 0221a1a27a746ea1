#pragma once

#include "openfl/media/Sound.h"

// A track in which nothing is heard, for songs that have no music yet.
Ref<openfl::media::Sound> makeSilence(double milliseconds);
