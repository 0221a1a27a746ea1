#pragma once
#include <array>
#include <string>
#include <vector>

namespace platform {

struct SourceLine {
    std::string file; // without its folder
    int line;
    std::string function;
};

// The call stack at the moment of its making. Recording is cheap enough for every error that is raised; the
// names are looked up when somebody asks.
class Backtrace {
  public:
    Backtrace() = default; // empty
    static Backtrace here();

    // Innermost call first, inlined ones included. Calls into system libraries are left out.
    std::vector<SourceLine> lines() const;

  private:
    std::array<void*, 48> addresses;
    int count = 0;
};

// "PlayState.cpp (line 120)"
std::string toText(const SourceLine& line);

// Called once when the process has run into a hard fault, with the name of the signal and the stack of the
// fault. The process ends with code 1 after it, and also when it faults itself or takes longer than ten
// seconds, because what it needs may be locked or broken. Call alarm(0) before waiting for the player.
using FaultHandler = void (*)(const char* reason, const Backtrace& stack);
void setFaultHandler(FaultHandler handler);

} // namespace platform
