/*
 * Finds and reads content that may come from mods. Failures end here as a log line and an empty
 * result, so callers test for null or an empty list instead of catching errors. readRecord builds
 * on readText, which in turn strips the mark through withoutMark.
 */
#include "settings/content_files.h"

#include "platform/files/files.h"
#include "runtime/fields.h"
#include "runtime/std/Json.h"
#include "settings/Paths.h"

namespace files = platform::files;

// The name is checked before any path is built from it. Both candidates are then tested on the
// disk, since modFolders may name a file that doesn't exist.
String findContent(const String& file) {
    if (!files::isContained(file.view())) return nullptr;
    for (const String& path : {Paths::modFolders(file), Paths::getPreloadPath(file)})
        if (files::exists(path.view())) return path;
    return nullptr;
}

static void report(const String& path, const String& problem) { trace("Can't use " + path + ": " + problem); }

String withoutMark(const String& text) {
    constexpr std::string_view MARK = "\xEF\xBB\xBF";
    return text.view().starts_with(MARK) ? String(text.view().substr(MARK.size())) : text;
}

// The error is caught here, so null means unreadable, while an empty file still gives a text.
String readText(const String& path) {
    try {
        return withoutMark(files::read(path.view()));
    } catch (const files::Error& error) {
        trace("Can't use "_s + error.what()); // it names the file
        return nullptr;
    }
}

std::vector<std::string> readFolder(const String& path) {
    try {
        std::vector<std::string> names = files::list(path.view());
        // Macs put the icon of each file and the like beside it, as "._" and its name, and in archives into a folder.
        std::erase_if(names,
                      [](const std::string& name) { return name.starts_with("._") || name == "__MACOSX"; });
        return names;
    } catch (const files::Error& error) {
        trace("Can't use "_s + error.what());
        return {};
    }
}

Record readRecord(const String& path) {
    const String text = readText(path);
    // readText has already logged the reason, so nothing is reported twice.
    if (text.isNull()) return nullptr;
    try {
        const Value content = haxe::Json::parse(text);
        // Valid JSON can also be a list or a number; callers get null for those.
        if (content.kind() == Value::Kind::Record) return content.to<Record>();
        report(path, "it holds no record");
    } catch (const Error& error) {
        report(path, error.what());
    }
    return nullptr;
}

Array<double> pairOf(const Value& value) {
    const Array<> pair = value.to<Array<>>();
    // Whatever isn't a list counts as no offset at all.
    if (pair.isNull()) return {0, 0};
    return {readAs<double>(pair[0]), readAs<double>(pair[1])};
}
