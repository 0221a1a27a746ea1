#pragma once

#include "platform/child_process.h"
#include "runtime/reflect.h"

#include <memory>

namespace sys::io {

// Starts a program and doesn't wait for it. Arguments are a list, never read by a shell. Scripts may do it only when
// the player has agreed to their code, and to this command: the code may hide what it starts.
class Process : public Object {
  public:
    Process(const String& program, const Array<String>& arguments = nullptr);
    int exitCode() { return program->wait(); }
    void kill() { program->kill(); }
    void close() {}

    HIDDEN inline static bool (*playerAllows)(const String& command) = [](const String&) { return false; };

  private:
    std::unique_ptr<platform::ChildProcess> program;
};

} // namespace sys::io
