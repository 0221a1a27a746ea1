#pragma once
#include "platform/child_process.h"
#include "platform/host.h"

#include <memory>

namespace platform {

// The desktop's file dialog: a small program of GNOME, KDE and their kin that shows it and prints the path.
class FileDialogProgram {
  public:
    // Null when none of them is installed.
    static std::unique_ptr<FileDialogProgram> open(const FileQuestion& question, bool saves);
    ~FileDialogProgram(); // closes it

    std::optional<Event> answer(); // once the player has chosen

  private:
    explicit FileDialogProgram(std::unique_ptr<ChildProcess> program) : program(std::move(program)) {}
    std::unique_ptr<ChildProcess> program;
};

} // namespace platform
