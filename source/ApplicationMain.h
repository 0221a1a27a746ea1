#pragma once

#include "lime/utils/AssetLibrary.h"
#include "prelude.h"

// From the process entry to the game's document object: project settings, asset libraries, the window.
class ApplicationMain {
  public:
    static void main() { create(); }
    // Runs the game and ends the process with its exit code. `config` may override attributes of the window.
    static void create(Record config = nullptr);
    static void start(Ref<openfl::display::Stage> stage);
    // All of create() but the frames, for those who count them themselves.
    HIDDEN static void open(const Record& config = nullptr);
};

class ManifestResources {
  public:
    inline static String rootPath; // before the path of every library's manifest
    inline static Array<Ref<lime::utils::AssetLibrary>> preloadLibraries;
    inline static Array<String> preloadLibraryNames; // those that weren't there before
    static void init(Record config = nullptr);
};
