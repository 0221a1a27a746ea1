/*
 * Turns local calendar parts into milliseconds and back with the C library: the constructor
 * through `mktime`, `local()` through `localtime_r`. `format` writes the parts from `local()` as
 * text, and `toString` is one fixed pattern of it.
 */
#include "runtime/std/Date.h"

#include "platform/host.h"

Date::Date(int year, int month, int day, int hour, int minute, int second) {
    std::tm parts{};
    // `mktime` carries what is out of range: month 12 becomes January of the next year.
    parts.tm_year = year - 1900, parts.tm_mon = month, parts.tm_mday = day;
    parts.tm_hour = hour, parts.tm_min = minute, parts.tm_sec = second;
    parts.tm_isdst = -1; // as on that day
    milliseconds = double(std::mktime(&parts)) * 1000;
}

Ref<Date> Date::now() { return make<Date>(double(platform::host().date() / 1000)); }

std::tm Date::local() const {
    // Rounds down before 1970 too: -500 ms belongs to second -1, not 0.
    std::time_t seconds = std::time_t(std::floor(milliseconds / 1000));
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return parts;
}

String Date::toString() const { return DateTools::format(const_cast<Date*>(this), "%Y-%m-%d %H:%M:%S"); }

String DateTools::format(const Ref<Date>& date, const String& pattern) {
    std::tm parts = date->local();
    std::string text(pattern.view().size() * 32 + 64, 0); // no placeholder gives more
    text.resize(std::strftime(text.data(), text.size(), pattern.c_str(), &parts));
    return text;
}
