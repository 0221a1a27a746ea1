/*
 * Passes file operations on to `platform::files` and turns its failures into script errors.
 * Whatever can fail on a path goes through `on`, which takes the operation as a function of that
 * path. `exists` and `isDirectory` ask the platform directly.
 */
#include "runtime/std/File.h"

#include "platform/files/files.h"
#include "runtime/error.h"

namespace files = platform::files;

// Null is refused before the operation runs. The result is whatever the operation gives, also
// nothing at all.
template <class Operation> static auto on(const String& path, Operation operation) {
    if (path.isNull()) throwNullReference();
    try {
        return operation(path.view());
    } catch (const files::Error& error) {
        raise(error.what());
    }
}

namespace sys {

bool FileSystem::exists(const String& path) { return files::exists(path.view()); }
bool FileSystem::isDirectory(const String& path) { return files::isDirectory(path.view()); }

Array<String> FileSystem::readDirectory(const String& path) {
    Array<String> names;
    for (const std::string& name : on(path, files::list)) names.push(name);
    return names;
}

void FileSystem::createDirectory(const String& path) { on(path, files::createFolder); }
void FileSystem::deleteFile(const String& path) { on(path, files::remove); }
String FileSystem::fullPath(const String& path) { return on(path, files::fullPath); }

void FileSystem::rename(const String& path, const String& newPath) {
    // `on` hands over one path only, so the lambda brings the second.
    on(path, [&](std::string_view from) { files::rename(from, newPath.view()); });
}

} // namespace sys

namespace sys::io {

String File::getContent(const String& path) { return on(path, files::read); }

void File::saveContent(const String& path, const String& text) {
    on(path, [&](std::string_view file) { files::write(file, text.view()); });
}

// Holds the whole file in memory. Reading comes first, so a source that can't be read leaves the
// target untouched.
void File::copy(const String& from, const String& to) { saveContent(to, getContent(from)); }

} // namespace sys::io
