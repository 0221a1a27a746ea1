#include "platform/host.h"
#include "platform/log.h"

#include <cctype>
#include <cstdio>
#include <stdexcept>
#include <strings.h>

namespace platform {

static Host* current = nullptr;

Host& host() {
    if (!current) throw std::logic_error("No host has been set");
    return *current;
}

void setHost(Host* next) { current = next; }

// What an address can't hold is written in its way, so that no opener or browser takes a part of it for more.
static std::string encoded(const std::string& address) {
    constexpr std::string_view plain = "-._~:/?#[]@!$&()*+,;=%";
    std::string result;
    for (unsigned char letter : address) {
        char code[4];
        std::snprintf(code, sizeof code, "%%%02X", letter);
        bool isPlain = letter < 128 && (std::isalnum(letter) || plain.find(char(letter)) != plain.npos);
        result += isPlain ? std::string(1, char(letter)) : code;
    }
    return result;
}

bool Host::openAddress(const std::string& address) {
    for (std::string_view start : {"http://", "https://"})
        if (strncasecmp(address.c_str(), start.data(), start.size()) == 0)
            return launchBrowser(encoded(address));
    log("Not a web address: " + address);
    return false;
}

} // namespace platform
