#pragma once

#include "openfl/media/Sound.h"

// A track in which nothing is heard, for songs that have no music yet: always minutes longer than the chart.
Ref<openfl::media::Sound> makeSilence(double milliseconds);

inline constexpr double LONGEST_SILENCE = 3 * 3'600'000; // milliseconds
double silenceFor(double songEnd);
