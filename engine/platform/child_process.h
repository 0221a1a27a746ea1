#pragma once
#include <string>
#include <vector>

namespace platform {

// Another program that runs beside the game. The arguments reach it as they are: no shell reads them.
class ChildProcess {
  public:
    // Throws when it can't be started.
    ChildProcess(const std::string& program, const std::vector<std::string>& arguments,
                 bool keepsOutput = false);
    ~ChildProcess(); // it goes on running
    ChildProcess(const ChildProcess&) = delete;

    int wait(); // until it has ended; gives its exit code, 128 and more when a signal ended it
    bool hasEnded();
    void kill();
    std::string output(); // what it has written, if that was to be kept

  private:
    int process;
    int pipe = -1; // from its standard output
    int code = -1; // while it runs
};

} // namespace platform
