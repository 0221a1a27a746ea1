/*
 * Ties `data` to a slot: `bind` opens it, and `flush` and `erase` refuse without data or a file.
 * `destroy` lets go without flushing.
 */
#include "flixel/util/FlxSave.h"

#include "runtime/saves.h"

namespace flixel::util {

bool FlxSave::bind(String name, String path) {
    this->name = name, this->path = path;
    file = saves::fileOf(name, path);
    data = saves::open(file);
    return true;
}

bool FlxSave::flush(int) {
    if (data.isNull() || file.empty()) return false;
    data = saves::join(file, data);
    return saves::mark(file);
}

bool FlxSave::erase() { return !data.isNull() && !file.empty() && saves::erase(file); }

void FlxSave::close() {
    // Has to come first, as it does nothing once `data` is null.
    flush();
    data = nullptr;
}

void FlxSave::destroy() { data = nullptr; }

String FlxSave::validate(String text) { return saves::validName(text); }

} // namespace flixel::util
