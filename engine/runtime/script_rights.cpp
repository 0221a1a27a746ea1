#include "runtime/script_rights.h"

#include "platform/files/files.h"
#include "runtime/error.h"

void ScriptRights::needPrograms() {
    if (now == Of::Script) raise("This script is not allowed to start programs");
}

bool ScriptRights::reaches(const String& path) {
    return now == Of::Game || platform::files::isInside(path.view());
}

void ScriptRights::needPath(const String& path) {
    if (!reaches(path)) raise(path + " is outside of the game's folder, where scripts can't go");
}
