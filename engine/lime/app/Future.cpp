/*
 * Settles a result once and passes it to listeners. A Promise writes into the Future it holds;
 * listeners added before that wait in a list for their kind of outcome.
 */
#include "lime/app/Future.h"

namespace lime::app {

Future* Future::onComplete(Function listener) {
    if (isComplete) listener(value);
    else if (!isError) completeListeners.push(listener);
    return this;
}

Future* Future::onError(Function listener) {
    if (isError) listener(error);
    else if (!isComplete) errorListeners.push(listener);
    return this;
}

Ref<Future> Future::withValue(Value value) { return make<Promise>()->complete(value)->future; }

Promise* Promise::complete(Value value) {
    if (future->isComplete || future->isError) return this;
    future->value = value;
    future->isComplete = true;
    // The list is emptied before the first call and the flag is already set, so a listener that
    // adds another has it called at once, without changing the list being walked.
    for (const Function& listener : std::exchange(future->completeListeners, {})) listener(value);
    return this;
}

Promise* Promise::error(Value error) {
    if (future->isComplete || future->isError) return this;
    future->error = error;
    future->isError = true;
    for (const Function& listener : std::exchange(future->errorListeners, {})) listener(error);
    return this;
}

} // namespace lime::app
