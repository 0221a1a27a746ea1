/*
 * Static text helpers that keep no state. The ones that search and replace pass straight on to
 * String, while trimming one side, padding and hex() have code of their own.
 */
#pragma once

#include "runtime/value.h"

class StringTools {
  public:
    static String trim(const String& text) { return text.trim(); }
    static String ltrim(const String& text);
    static String rtrim(const String& text);
    static bool startsWith(const String& text, const String& piece) { return text.startsWith(piece.view()); }
    static bool endsWith(const String& text, const String& piece) { return text.endsWith(piece.view()); }
    static bool contains(const String& text, const String& piece) { return text.contains(piece.view()); }
    static String replace(const String& text, const String& find, const String& by) {
        return text.replace(find.view(), by.view());
    }
    // Filled up to `length` characters.
    static String lpad(const String& text, const String& fill, int length);
    // The result can be longer than `length`, since `fill` is never cut. A text that is long
    // enough already comes back unchanged.
    static String rpad(const String& text, const String& fill, int length);
    static String hex(int number, int digits = 0); // at least so many digits, upper case
};
