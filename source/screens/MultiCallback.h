#pragma once

#include "prelude.h"

// Waits for several things: hands out a function for each, and
// calls its own once all of them have been called.
class MultiCallback : public Object {
  public:
    explicit MultiCallback(Function callback, String logId = nullptr) : callback(callback), logId(logId) {}

    Function callback;
    String logId; // before each log line; null: no lines
    int length = 0, numRemaining = 0;
    Map<String, Function> unfired;
    Array<String> fired; // in the order in which they were called

    Function add(String id = "untitled");
    Array<String> getFired() const { return fired.copy(); }
    Array<String> getUnfired() const { return unfired.keys(); }
    void log(const String& msg) const;

  private:
    void fire(const String& id);
};
