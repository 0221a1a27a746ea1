#pragma once

#include "runtime/reflect.h"

namespace lime::app {

class Promise;

// A result that may come later. Listeners run on the game thread; those added afterwards run at once.
class Future : public Object {
  public:
    Value value, error;
    bool isComplete = false, isError = false;
    Future* onComplete(Function listener); // (value)
    Future* onError(Function listener);    // (error)

    HIDDEN static Ref<Future> withValue(Value value);

  private:
    friend class Promise;
    Array<Function> completeListeners, errorListeners;
};

// The giving end of a future. The first result counts.
class Promise : public Object {
  public:
    Ref<Future> future = make<Future>();
    Promise* complete(Value value);
    Promise* error(Value error);
};

} // namespace lime::app
