#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace platform::files {

enum class Use { Read, Write }; // Write: also to create, rename and delete

// For whom this thread works, which is a script whenever one runs: the folder that is its own, see homeOf(). Null
// stands for the game itself. Whoever hands such work to another thread, or leaves it for later, decides first:
// passage() does that.
inline constinit thread_local const std::string* scriptHome = nullptr;

// The folder of the mod that a script belongs to. In `mods` itself, where the files of no mod lie, scripts of a song
// have that song's folder, and others none: "". Nor has what scripts have put into folders that aren't theirs, however
// it comes to run. It stays for ever.
const std::string* homeOf(std::string_view script);

// Whether this may be done with what lies, or would come to lie, at this place on the disk. Everything that
// opens, looks for or changes a file asks here.
//
// Scripts come with downloaded mods. They read what the folders `mods` and `assets` hold. Below their own mod they
// write what they like. Elsewhere in `mods` they add files, and change or delete those that scripts have added, at any
// later start too; but nothing there runs, stands before a file of the game or is read with one, when their mod is long
// gone.
//
// The two folders may be links to another disk, and so may a mod in `mods`, as its author has it. A link
// inside that leads out is none of theirs, nor are pipes and devices, which would keep the game waiting.
// The game's own requests are free, but names that content brings never lead above the folder of the game.
bool isOpen(std::string_view place, Use use);

// Whether it is the script's own, with all that lies in it.
bool isAtHome(std::string_view place);

// What the door has to know of the content. The game tells it before any script runs.
struct ContentNames {
    std::vector<std::string> sharedFolders; // in `mods`, of no mod
    std::vector<std::string> scriptEndings; // "lua"
    std::vector<std::string> companions; // read with files of the game where they are there: "images/*.txt"
};
inline ContentNames contentNames;

// Once somebody may write there, and before it happens: remembers which files scripts have added.
void beginWriting(std::string_view place);

// Before a script writes so many bytes. Throws when its files have grown by more than any mod needs, or when the
// disk with this folder runs full: the player's scores must find room. What is replaced or deleted gives room back.
void needRoomToWrite(std::size_t bytes, const std::string& folder = ".");
void giveRoom(std::size_t bytes);
inline constexpr std::size_t LEAST_OF_FILE = 4096; // an empty file takes some, too

} // namespace platform::files
