#pragma once

#include <string>

// A sound file in which nothing is heard.
std::string silentMusic(int seconds);
