/*
 * Reads a JSON file straight from the disk. Reading and parsing share one try block, so a failure
 * of either is logged and gives null.
 */
#include "settings/json_file.h"

#include "runtime/std/File.h"
#include "runtime/std/Json.h"

Record readRecord(const String& path) {
    try {
        Value content = haxe::Json::parse(sys::io::File::getContent(path));
        if (content.kind() == Value::Kind::Record) return content.to<Record>();
        platform::log("Can't use " + path.std() + ": it holds no object");
    } catch (const std::exception& error) {
        platform::log("Can't use " + path.std() + ": " + error.what());
    }
    return nullptr;
}
