/*
 * Raises an error for plain scripts; the game and allowed scripts pass.
 */
#include "runtime/script_rights.h"

#include "runtime/error.h"

void ScriptRights::needPrograms() {
    if (now.of == Of::Script) raise("This script is not allowed to start programs");
}
