#pragma once

#include "prelude.h"

// Files that players and modders write. Both give null, with a log line that names the file, for one that is
// missing or can't be read.
String readText(const String& path);
Record readRecord(const String& path); // JSON
