#pragma once

#include "prelude.h"

#include <array>
#include <functional>
#include <map>

// Who falls when the player has lost, and the three sounds of it: the four names of GameOverSubstate. The script of a
// costume sets them at its start, which counts while that costume is worn. What other scripts set counts in all that
// say nothing.
class HIDDEN Defeats {
  public:
    void listen(const String& costume, const std::function<void()>& startScript);
    void putOn(const String& costume);

  private:
    using Names = std::array<String, 4>;
    Names withoutCostume() const;

    std::map<std::string, Names> ofCostumes; // null: nothing of its own
    Names worn, usual;                       // of the costume; what it hides
};
