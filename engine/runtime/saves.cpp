#include "runtime/saves.h"

#include "platform/files/files.h"
#include "platform/host.h"
#include "platform/log.h"
#include "runtime/error.h"
#include "runtime/script_rights.h"

#include <map>
#include <set>

namespace files = platform::files;

static std::map<std::string, Record>& marked() {
    static auto& slots = *new std::map<std::string, Record>; // outlives everything: written last of all
    return slots;
}
static std::set<std::string> failed;

String saves::validName(const String& text) {
    std::string name;
    String trimmed = text.trim();
    for (char c : trimmed.view())
        if ((unsigned char)c >= 32 && c != 127 &&
            std::string_view("/\\:*?\"<>|").find(c) == std::string_view::npos)
            name += c;
    bool isOnlyPoints = name.find_first_not_of('.') == std::string::npos; // "..", or nothing at all
    return isOnlyPoints ? "save" : name;
}

std::string saves::fileOf(const String& name, const String& path) {
    std::string file = platform::host().saveFolder();
    if (!path.isNull())
        for (const String& piece : path.replace("\\", "/").split("/"))
            if (!piece.trim().isEmpty()) file += "/" + validName(piece).std();
    return file + "/" + validName(name).std();
}

Record saves::load(const std::string& file) {
    GameRights rights;
    try {
        if (auto waiting = marked().find(file); waiting != marked().end())
            return decode(encode(waiting->second));
        if (!files::exists(file)) return {};
        return decode(files::read(file));
    } catch (const std::exception& error) {
        platform::log("Save file " + file + " can't be read and is put aside: " + error.what());
        try {
            files::rename(file, file + ".broken");
        } catch (const files::Error& error) {
            platform::log(error.what());
        }
        return {};
    }
}

bool saves::mark(const std::string& file, const Record& data) {
    marked().insert_or_assign(file, data);
    return failed.erase(file) == 0;
}

void saves::forget(const std::string& file) {
    GameRights rights;
    marked().erase(file);
    try {
        if (files::exists(file)) files::remove(file);
    } catch (const files::Error& error) {
        platform::log(error.what());
    }
}

void saves::writeMarked() {
    GameRights rights;
    for (auto& [file, data] : std::exchange(marked(), {})) {
        try {
            files::createFolder(file.substr(0, file.rfind('/')));
            files::write(file, encode(data));
        } catch (const std::exception& error) {
            platform::log(std::string("Can't save: ") + error.what());
            failed.insert(file);
        }
    }
}
