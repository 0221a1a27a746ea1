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
    struct Asking {
        Asking(Of of) : of(of), home(nullptr) {}
        Asking(Of of, const std::string* home) : of(of), home(home) {}
        bool operator==(const Asking&) const = default;
        Of of;
        const std::string* home; // what belongs to the script, see the door; null: as whoever asks already
    };

    // Whoever runs inside the call of another script has no more rights than that one, `regardless` of it
    // only where the player has just been asked about the code, and for what the game keeps for itself: its
    // saves, the list of mods, its crash reports.
    explicit ScriptRights(Asking asking, bool regardless = false) : before(now) {
        set({regardless ? asking.of : std::max(now.of, asking.of), asking.home ? asking.home : now.home});
    }
    ~ScriptRights() { set(before); }
    ScriptRights(const ScriptRights&) = delete;
    static Asking current() { return now; }
    static bool areLimited() { return now.of != Of::Game; }

    static void needPrograms(); // raises an error where programs can't be started

  private:
    static void set(Asking asking) {
        static const std::string NONE;
        now = asking;
        const std::string* home = asking.home ? asking.home : &NONE;
        platform::files::scriptHome = asking.of == Of::Game ? nullptr : home;
    }
    inline static Asking now = Of::Game;
    const Asking before;
};

// Held where the game does what is its own business, whoever has asked for it.
struct GameRights : ScriptRights {
    GameRights() : ScriptRights(Of::Game, true) {}
};
