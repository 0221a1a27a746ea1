#include "platform/host.h"
#include "platform/log.h"

#include <stdexcept>
#include <strings.h>

namespace platform {

static Host* current = nullptr;

Host& host() {
    if (!current) throw std::logic_error("No host has been set");
    return *current;
}

void setHost(Host* next) { current = next; }

bool Host::openAddress(const std::string& address) {
    for (std::string_view start : {"http://", "https://"})
        if (strncasecmp(address.c_str(), start.data(), start.size()) == 0) return launchBrowser(address);
    log("Not a web address: " + address);
    return false;
}

} // namespace platform
