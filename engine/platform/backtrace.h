#pragma once
#include <array>
#include <cstdint>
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
    // Without the calls that were made after this address was reached.
    Backtrace from(std::uintptr_t address) const;

    // Innermost call first, inlined ones included. Calls into system libraries are left out.
    std::vector<SourceLine> lines() const;

  private:
    std::array<std::uintptr_t, 48> addresses;
    int count = 0;
};

// "PlayState.cpp (line 120)"
std::string toText(const SourceLine& line);

} // namespace platform
