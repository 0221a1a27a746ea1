#pragma once

#include "platform/host.h"

#include <functional>

namespace lime::ui {

// Asks the player for a file, one question at a time. The game stands still and silent until there is an
// answer, which comes between two frames.
class FileDialog {
  public:
    enum class Outcome { chosen, cancelled, failed };
    using Answer = std::function<void(Outcome outcome, const std::string& path)>;

    // Another question that is still open ends as cancelled.
    static void open(const platform::FileQuestion& question, Answer answer) { ask(question, false, answer); }
    // Adds the ending where the player leaves it out. Nothing is replaced without his consent.
    static void save(const platform::FileQuestion& question, Answer answer) { ask(question, true, answer); }

    static bool isOpen() { return bool(waiting); }
    static void deliver(Outcome outcome, const std::string& path);

    // Shows a dialog inside the game, where the desktop has none. It answers with deliver().
    inline static std::function<void(const platform::FileQuestion& question, bool saves)> showOwn;

  private:
    static void ask(const platform::FileQuestion& question, bool saves, Answer answer);
    inline static Answer waiting;
    inline static platform::FileQuestion asked;
    inline static bool asksForNew = false;
};

} // namespace lime::ui
