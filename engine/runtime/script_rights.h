#pragma once

#include "runtime/text.h"

#include <algorithm>

// Who is asking? Scripts come from downloaded mods, so they reach only the game's folder, and start programs
// only when the player has allowed that. The hosts of scripts hold one of these during every call into a
// script; without one the game itself is asking. A function that a script has read by name keeps the script's
// rights wherever it is called later.
class ScriptRights {
  public:
    enum class Of : uint8_t { Game, AllowedScript, Script };

    // Whoever runs inside the call of another script has no more rights than that one, `regardless` of it
    // only where the player has just been asked about the code.
    explicit ScriptRights(Of asking, bool regardless = false) : before(now) {
        now = regardless ? asking : std::max(now, asking);
    }
    ~ScriptRights() { now = before; }
    ScriptRights(const ScriptRights&) = delete;
    static Of current() { return now; }

    static void needPrograms();               // raises an error where programs can't be started
    static bool reaches(const String& path);  // a file or folder
    static void needPath(const String& path); // raises an error where it is out of reach

  private:
    inline static Of now = Of::Game;
    Of before;
};
