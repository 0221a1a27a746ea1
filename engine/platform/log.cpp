#include "platform/log.h"

#include <atomic>
#include <cstdio>
#include <cstring>
#include <string>

namespace platform {

static std::atomic<LogListener> listener{nullptr};

void setLogListener(LogListener next) { listener = next; }

void log(std::string_view message, const char* file, int line) {
    const char* slash = std::strrchr(file, '/');
    std::string text = slash ? slash + 1 : file;
    text += ':' + std::to_string(line) + ": ";
    text += message;
    if (LogListener receiver = listener) return receiver(text);
    text += '\n';
    std::fwrite(text.data(), 1, text.size(), stdout);
    std::fflush(stdout);
}

} // namespace platform
