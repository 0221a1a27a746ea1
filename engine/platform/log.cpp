#include "platform/log.h"

#include <atomic>
#include <cstdio>
#include <cstring>
#include <mutex>
#include <string>

namespace platform {

static std::mutex turn; // listeners hear one line at a time, and none after they have been taken off
static LogListener listener = nullptr;

void setLogListener(LogListener next) {
    std::lock_guard lock(turn);
    listener = next;
}

bool hasRoomInLog(std::size_t bytes) {
    constexpr std::size_t MOST = 64 << 20;
    static std::atomic<std::size_t> written = 0;
    const std::size_t before = written.fetch_add(bytes);
    if (before < MOST && before + bytes >= MOST) std::puts("What would come here is left out from now on.");
    return before + bytes < MOST;
}

void log(std::string_view message, const char* file, int line) {
    const char* slash = std::strrchr(file, '/');
    std::string text = slash ? slash + 1 : file;
    text += ':' + std::to_string(line) + ": ";
    // A mod's error may name a whole song, sixty times a second, and some logs are kept on the player's disk.
    constexpr size_t LONGEST = 100'000;
    text += message.substr(0, LONGEST);
    if (message.size() > LONGEST) text += "… (" + std::to_string(message.size()) + " bytes in all)";
    std::lock_guard lock(turn);
    if (listener) return listener(text);
    text += '\n';
    if (!hasRoomInLog(text.size())) return;
    std::fwrite(text.data(), 1, text.size(), stdout);
    std::fflush(stdout);
}

} // namespace platform
