#pragma once

#include "runtime/value.h"

namespace haxe::io {

// Works on the text alone. "\" separates as well as "/".
class Path {
  public:
    static String join(const Array<String>& pieces); // empty ones are passed over
    static String normalize(const String& path);     // without "." segments, ".." taken back where it can be
    static String directory(const String& path);     // "" without a folder
    static String withoutDirectory(const String& path);
    static String extension(const String& path); // without the point
    static String withoutExtension(const String& path);
    static String addTrailingSlash(const String& path);
    static String removeTrailingSlashes(const String& path);
    static bool isAbsolute(const String& path);
    // False for a name from a chart or a mod that would leave the folder it is joined to.
    static bool isContained(const String& name);
};

} // namespace haxe::io
