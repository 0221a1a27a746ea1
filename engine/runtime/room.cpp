#include "runtime/room.h"

#include "runtime/error.h"
#include "runtime/script_call.h"

void Room::endScript() {
    if (ScriptCall::isRunning()) ScriptCall::end(ScriptCall::TOO_MUCH);
}

void Room::needMuch(size_t bytes) {
    ScriptCall::attend();
    if (ScriptCall::isRunning() && used + bytes > MOST) raise(ScriptCall::TOO_MUCH);
}

void Room::needLongText(size_t bytes) {
    ScriptCall::attend();
    if (bytes > LONGEST_TEXT) raise("A text can't be that long");
}
