#pragma once

#include "platform/files/door.h"

#include <algorithm>
#include <cstdint>

// Who is asking? Scripts come from downloaded mods, so they reach only the game's content (see the door of
// files), and start programs only when the player has allowed that. The hosts of scripts hold one of these
// during every call into a script; without one the game itself is asking. A function that a script has read
// by name keeps the script's rights wherever it is called later.
class ScriptRights {
  public:
    enum class Of : uint8_t { Game, AllowedScript, Script };

    // Whoever runs inside the call of another script has no more rights than that one, `regardless` of it
    // only where the player has just been asked about the code, and for what the game keeps for itself: its
    // saves, the list of mods, its crash reports.
    explicit ScriptRights(Of asking, bool regardless = false) : before(now) {
        set(regardless ? asking : std::max(now, asking));
    }
    ~ScriptRights() { set(before); }
    ScriptRights(const ScriptRights&) = delete;
    static Of current() { return now; }
    static bool areLimited() { return now != Of::Game; }

    static void needPrograms(); // raises an error where programs can't be started

  private:
    static void set(Of asking) {
        now = asking;
        platform::files::forScript = asking != Of::Game;
    }
    inline static Of now = Of::Game;
    Of before;
};

// Held where the game does what is its own business, whoever has asked for it.
struct GameRights : ScriptRights {
    GameRights() : ScriptRights(Of::Game, true) {}
};
