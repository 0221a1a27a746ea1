#pragma once

#include <filesystem>

// An empty folder that goes with its test.
class TemporaryFolder {
  public:
    TemporaryFolder() {
        char name[] = "/tmp/tést-XXXXXX"; // with a letter of two bytes, as ~/Téléchargements
        path = mkdtemp(name);
    }
    ~TemporaryFolder() {
        if (!before.empty()) std::filesystem::current_path(before);
        std::filesystem::remove_all(path);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;

    // The program works in it from here on, or in a new folder inside.
    void enter(const char* inside = "") {
        before = std::filesystem::current_path();
        std::filesystem::create_directories(path / inside);
        std::filesystem::current_path(path / inside);
    }

    std::filesystem::path path;

  private:
    std::filesystem::path before;
};
