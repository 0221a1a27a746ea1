#include "flixel/util/FlxSave.h"

#include "runtime/saves.h"

namespace flixel::util {

bool FlxSave::bind(String name, String path) {
    this->name = name, this->path = path;
    data = saves::load(saves::fileOf(name, path));
    return true;
}

bool FlxSave::flush(int) { return !data.isNull() && saves::mark(saves::fileOf(name, path), data); }

bool FlxSave::erase() {
    if (data.isNull()) return false;
    saves::forget(saves::fileOf(name, path));
    data = Record();
    return true;
}

void FlxSave::close() {
    flush();
    data = nullptr;
}

void FlxSave::destroy() { data = nullptr; }

String FlxSave::validate(String text) { return saves::validName(text); }

void FlxSave::writeMarked() { saves::writeMarked(); }

} // namespace flixel::util
