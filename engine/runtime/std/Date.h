/*
 * Keeps a moment as one number of milliseconds and works out year, month or hour only when asked.
 * Each of those getters goes through `local()`, so the time zone matters there and not in
 * `getTime()`. `DateTools` builds on both.
 */
#pragma once

#include "runtime/reflect.h"

#include <ctime>

// A moment in local time. Months count from 0, week days from Sunday, 0.
class Date : public Object {
  public:
    Date(int year, int month, int day, int hour, int minute, int second);
    HIDDEN explicit Date(double milliseconds) : milliseconds(milliseconds) {}

    static Ref<Date> now();
    static Ref<Date> fromTime(double milliseconds) { return make<Date>(milliseconds); }

    double getTime() const { return milliseconds; } // since 1 January 1970, UTC
    int getFullYear() const { return local().tm_year + 1900; }
    int getMonth() const { return local().tm_mon; }
    int getDate() const { return local().tm_mday; }
    int getDay() const { return local().tm_wday; }
    int getHours() const { return local().tm_hour; }
    int getMinutes() const { return local().tm_min; }
    int getSeconds() const { return local().tm_sec; }
    String toString() const; // "2024-01-31 12:00:00"

    HIDDEN std::tm local() const;

  private:
    double milliseconds;
};

class DateTools {
  public:
    static String format(const Ref<Date>& date, const String& pattern); // as strftime: "%Y-%m-%d %H:%M:%S"
    // Leaves `date` as it is and makes a new one. It adds elapsed time, not calendar days:
    // 86400000 ms across a change to summer time ends at another hour of the day.
    static Ref<Date> delta(const Ref<Date>& date, double milliseconds) {
        return Date::fromTime(date->getTime() + milliseconds);
    }
};
