#pragma once

struct lua_State;

// What scripts have in the place of the functions that reach files: only the game's content is open to them,
// and only so many files at once.
namespace lua {

int openFile(lua_State* stack);    // io.open
int openToRead(lua_State* stack);  // io.lines, io.input
int openToWrite(lua_State* stack); // io.output
int writeToFile(lua_State* stack); // io.write
int removeFile(lua_State* stack);  // os.remove
int renameFile(lua_State* stack);  // os.rename

// Before the script opens one.
void watchFiles(lua_State* stack);

} // namespace lua
