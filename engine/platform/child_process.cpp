/*
 * Starts a program with posix_spawnp() and follows it by its process number until the system hands
 * over its exit status. code stays -1 until then; wait() and hasEnded() set it and answer from it
 * afterwards, as a child can be collected only once. With keepsOutput, a pipe carries its standard
 * output to output(), which reads until the end.
 */
#include "platform/child_process.h"

#include <cerrno>
#include <csignal>
#include <cstring>
#include <fcntl.h>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

extern char** environ;

namespace platform {

ChildProcess::ChildProcess(const std::string& program, const std::vector<std::string>& arguments,
                           bool keepsOutput) {
    std::vector<char*> words = {const_cast<char*>(program.c_str())};
    for (const std::string& argument : arguments) words.push_back(const_cast<char*>(argument.c_str()));
    words.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    int ends[2] = {-1, -1};
    // O_CLOEXEC closes both ends in the child; the copy that becomes its standard output doesn't
    // inherit the flag and stays open.
    if (keepsOutput && pipe2(ends, O_CLOEXEC) == 0)
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    int error = posix_spawnp(&process, program.c_str(), &actions, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    pipe = ends[0];
    // While this end is open here, output() can't see the end of the pipe.
    if (ends[1] >= 0) close(ends[1]);
    if (error && pipe >= 0) close(pipe);
    if (error) throw std::runtime_error(program + ": " + std::strerror(error));
}

// SIGTERM, 15 on Linux, gives 143.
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
    // Once a child is collected, its number may belong to another process, so no signal is sent
    // then.
    if (!hasEnded()) ::kill(process, SIGTERM);
}

std::string ChildProcess::output() {
    std::string text;
    char part[4096];
    for (ssize_t size; pipe >= 0 && (size = read(pipe, part, sizeof part)) != 0;) {
        if (size > 0) text.append(part, std::size_t(size));
        else if (errno != EINTR) break;
    }
    return text;
}

ChildProcess::~ChildProcess() {
    hasEnded();
    if (pipe >= 0) close(pipe);
}

} // namespace platform
