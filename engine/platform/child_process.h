#pragma once
#include <string>
#include <vector>

namespace platform {

// Another program that runs beside the game. The arguments reach it as they are: no shell reads them.
class ChildProcess {
  public:
    ChildProcess(const std::string& program,
                 const std::vector<std::string>& arguments); // throws when it can't be started
    ~ChildProcess();                                         // it goes on running
    ChildProcess(const ChildProcess&) = delete;

    int wait(); // until it has ended; gives its exit code, 128 and more when a signal ended it
    bool hasEnded();
    void kill();

  private:
    int process;
    int code = -1; // while it runs
};

} // namespace platform
