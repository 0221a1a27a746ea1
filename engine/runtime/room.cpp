/*
 * Small growth and media are counted first and may end the running script afterwards; large growth
 * is refused beforehand.
 */
#include "runtime/room.h"

#include "runtime/error.h"
#include "runtime/script_call.h"

#include <algorithm>
#include <sys/resource.h>
#include <unistd.h>

void Room::endScript() {
    if (ScriptCall::isRunning()) ScriptCall::end(ScriptCall::TOO_MUCH);
}

// What the machine has, or less where the game was started with a limit.
static size_t memory() {
    rlimit limit;
    getrlimit(RLIMIT_AS, &limit);
    return std::min<size_t>(limit.rlim_cur, size_t(sysconf(_SC_PHYS_PAGES)) * size_t(sysconf(_SC_PAGESIZE)));
}

void Room::Media::take(size_t bytes) {
    // Never below 2 GiB: 3 GiB of memory give 2, 16 give 8.
    static const size_t most = std::max<size_t>(2ul << 30, memory() / 2);
    leave();
    // The old share is already given back, so media loaded outside scripts count nothing.
    if (!ScriptCall::isRunning()) return;
    own = bytes;
    if ((total += own) > most) endScript();
}

void Room::needMuch(size_t bytes) {
    ScriptCall::attend();
    // Only a check: `used` grows in take().
    if (ScriptCall::isRunning() && used + bytes > MOST) raise(ScriptCall::TOO_MUCH);
}

void Room::needLongText(size_t bytes) {
    ScriptCall::attend();
    if (bytes > LONGEST_TEXT) raise("A text can't be that long");
}
