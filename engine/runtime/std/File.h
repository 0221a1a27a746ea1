#pragma once

#include "runtime/value.h"

// Files and folders for game code and scripts. Names are found in any letter case. What fails raises an error
// with the system's text. Scripts reach only the game's content.
namespace sys {

class FileSystem {
  public:
    static bool exists(const String& path); // a file or a folder
    static bool isDirectory(const String& path);
    static Array<String> readDirectory(const String& path); // names only, sorted ignoring case
    static void createDirectory(const String& path);
    static void deleteFile(const String& path);
    static void rename(const String& path, const String& newPath);
    static String
    fullPath(const String& path); // of the file that is found, for libraries that open it themselves
};

} // namespace sys

namespace sys::io {

class File {
  public:
    static String getContent(const String& path);                    // bytes unchanged
    static void saveContent(const String& path, const String& text); // makes no folders
    static void copy(const String& from, const String& to);
};

} // namespace sys::io
