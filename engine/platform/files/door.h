#pragma once
#include <cstddef>
#include <string_view>

namespace platform::files {

enum class Use { Read, Write };

// True while this thread works for a script, which is whenever one runs. Whoever hands such work to another
// thread, or leaves it for later, decides first: passage() does that.
inline constinit thread_local bool forScript = false;

// Whether this may be done with what lies, or would come to lie, at this place on the disk. Everything that
// opens, looks for or changes a file asks here.
//
// Scripts come with downloaded mods. They read what the folders `mods` and `assets` hold, and write below
// them, though not beside the content folders of `assets`. The two folders may be links to another disk; a
// link inside that leads out is none of theirs, nor are pipes and devices, which would keep the game waiting.
// The game's own requests are free, but names that content brings never lead above the folder of the game.
bool isOpen(std::string_view place, Use use);

// Before a script writes so many bytes. Throws when it has written more than any mod needs, or when the disk
// runs full: the player's scores must find room.
void needRoomToWrite(std::size_t bytes);

} // namespace platform::files
