#include "platform/child_process.h"

#include <cerrno>
#include <csignal>
#include <cstring>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>

extern char** environ;

namespace platform {

ChildProcess::ChildProcess(const std::string& program, const std::vector<std::string>& arguments) {
    std::vector<char*> words = {const_cast<char*>(program.c_str())};
    for (const std::string& argument : arguments) words.push_back(const_cast<char*>(argument.c_str()));
    words.push_back(nullptr);
    int error = posix_spawnp(&process, program.c_str(), nullptr, nullptr, words.data(), environ);
    if (error) throw std::runtime_error(program + ": " + std::strerror(error));
}

static int codeOf(int status) { return WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status); }

int ChildProcess::wait() {
    int status = 0;
    while (code < 0) {
        if (waitpid(process, &status, 0) == process) code = codeOf(status);
        else if (errno != EINTR) code = 0; // the system has collected it already
    }
    return code;
}

bool ChildProcess::hasEnded() {
    int status = 0;
    if (code < 0 && waitpid(process, &status, WNOHANG) == process) code = codeOf(status);
    return code >= 0;
}

void ChildProcess::kill() {
    if (!hasEnded()) ::kill(process, SIGTERM);
}

ChildProcess::~ChildProcess() { hasEnded(); }

} // namespace platform
