#pragma once

#include "prelude.h"

// The record in a JSON file. Null, with a log line that names the file, when it is missing or broken.
Record readRecord(const String& path);
