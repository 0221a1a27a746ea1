#include "screens/MultiCallback.h"

Function MultiCallback::add(String id) {
    id = ""_s + length + ":" + id;
    ++length;
    ++numRemaining;
    // It holds this counter, and the counter holds it until it is called.
    Function function(this, [this, id] { fire(id); });
    unfired.set(id, function);
    return function;
}

void MultiCallback::fire(const String& id) {
    if (!unfired.remove(id)) return log("already fired " + id);
    fired.push(id);
    --numRemaining;
    log("fired " + id + ", " + numRemaining + " remaining");
    if (numRemaining > 0) return;
    log("all callbacks fired");
    callback();
}

void MultiCallback::log(const String& msg) const {
    if (!logId.isNull()) trace(logId + ": " + msg);
}
