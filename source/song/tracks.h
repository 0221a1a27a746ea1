#pragma once

#include "openfl/media/Sound.h"

bool hasMusic(const String& song); // an instrumental

// The instrumental and both voices of a song; null for what it doesn't have.
Array<Ref<openfl::media::Sound>> findTracks(const String& song);
