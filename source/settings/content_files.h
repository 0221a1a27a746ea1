#pragma once

#include "prelude.h"

#include <string>
#include <vector>

// Where a file of the game lies, "stages/limo.json": the copy of a mod, else the game's own. Null when there
// is none, and for names from charts and mods that would leave the folder.
String findContent(const String& file);

// A text without the invisible mark that some editors put before it.
String withoutMark(const String& text);

// Files that players and modders write. Both give null, with a log line that names the file, for one that is
// missing or can't be read.
String readText(const String& path);
Record readRecord(const String& path); // JSON
// The names in a folder of theirs; none, with a log line, when it can't be read.
std::vector<std::string> readFolder(const String& path);

// A place or an offset, [x, y]; 0 for what is missing.
Array<double> pairOf(const Value& value);

// The numbers of a list, some written as texts; a list of its own.
template <class T> Array<T> numbersOf(const Value& value) {
    Array<T> numbers;
    const Array<> list = value.to<Array<>>();
    for (int i = 0; !list.isNull() && i < list.length; ++i) numbers.push(readAs<T>(list[i]));
    return numbers;
}

// The list in a field, an empty one for whatever else stands there.
template <class T = Value> Array<T> readList(const Record& record, Name name) {
    Array<T> list = record[name].to<Array<T>>();
    return list.isNull() ? Array<T>() : list;
}
