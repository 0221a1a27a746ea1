#pragma once

#include "runtime/reflect.h"

namespace lime::utils {

// Listeners in the order added. One that is removed while the signal is given isn't called any more.
class Signal : public Object {
  public:
    void add(Function listener);
    void addOnce(Function listener);
    void remove(Function listener);
    void removeAll();
    bool has(Function listener) const { return listeners.contains(listener); }
    template <class... Arguments> void dispatch(const Arguments&... arguments) {
        dispatchAll({Value(arguments)...});
    }
    SCRIPT_NAME("dispatch") void dispatchAll(Array<> arguments = nullptr);

  private:
    Array<Function> listeners, onceOnly;
};

} // namespace lime::utils
