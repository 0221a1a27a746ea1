#pragma once

#include "openfl/media/Sound.h"

// The instrumental and both voices of a song; null for what it doesn't have.
Array<Ref<openfl::media::Sound>> findTracks(const String& song);

// In place of music that isn't there yet: always minutes longer than the chart.
inline constexpr double LONGEST_SILENCE = 3 * 3'600'000; // milliseconds
double silenceFor(double songEnd);
