#pragma once

#include "openfl/media/Sound.h"

#include <chrono>

bool hasMusic(const String& song); // an instrumental

// The instrumental and both voices of a song; null for what it doesn't have.
Array<Ref<openfl::media::Sound>> findTracks(const String& song);

// Long songs take up to a second to decode. Whether these can be heard; so long it waits for them.
bool areDecoded(const Array<Ref<openfl::media::Sound>>& tracks, std::chrono::milliseconds patience = {});
