#pragma once

#include <algorithm>
#include <cstddef>
#include <utility>

// How much memory all values and objects take together: scripts may not fill the machine with them. Whoever
// allocates and frees them counts here.
class Room {
  public:
    static constexpr size_t MOST = 1 << 30, LONGEST_TEXT = 256 << 20; // bytes

    // A script that has gone past the limit ends at its next step: the small things that it makes are
    // allocated in places that can't fail.
    static void take(size_t bytes) {
        if ((used += bytes) > MOST) [[unlikely]]
            endScript();
    }
    static void give(size_t bytes) { used -= bytes; }
    // Whether it is time to look for what nobody needs any more; having looked, one says so.
    static bool isFilling() { return used > enough; }
    static void haveLooked() { enough = std::max(MOST / 2, used + MOST / 8); }
    // Before a single thing grows by much: raises an error while it is still small.
    static void need(size_t bytes) {
        if (bytes > LARGE) [[unlikely]]
            needMuch(bytes);
    }
    static void needText(size_t bytes) {
        if (bytes > LARGE) [[unlikely]]
            needLongText(bytes);
    }

    // The part of a picture or a sound that a script has asked for. They have room of their own, half of the
    // machine's: a mod may bring many, and the game loads as many as it needs.
    class Media {
      public:
        Media() = default;
        Media(const Media&) = delete;
        ~Media() { leave(); }
        void take(size_t bytes); // instead of what it had
        void leave() { total -= std::exchange(own, 0); }

      private:
        inline static size_t total = 0;
        size_t own = 0;
    };

  private:
    static constexpr size_t LARGE = 1 << 20;
    static void endScript();
    static void needMuch(size_t bytes);
    static void needLongText(size_t bytes);
    inline static size_t used = 0, enough = MOST / 2;
};
