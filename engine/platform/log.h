#pragma once
#include <cstddef>
#include <string_view>

namespace platform {

// One line on standard output, "FILE:LINE: MESSAGE", cut where it is far too long to read. Every log line of
// the engine goes through here, so that tests can listen. Safe to call from any thread.
void log(std::string_view message, const char* file = __builtin_FILE(), int line = __builtin_LINE());

// For other ways to standard output. False once more has come there than anybody reads, as from scripts that fail in
// every frame: some logs are kept on the player's disk.
bool hasRoomInLog(std::size_t bytes);

// Receives every line instead of standard output while it is set; null sets the normal way back.
using LogListener = void (*)(std::string_view line);
void setLogListener(LogListener listener);

} // namespace platform
