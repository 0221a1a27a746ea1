#pragma once

#include "lua/State.h"
#include "prelude.h"

namespace editors {

// A note type's script while a chart is tried out: "onCreate" may dress the notes of its type. It knows the
// members of the present screen and few functions.
class EditorLua : public Object {
  public:
    explicit EditorLua(String script); // runs the file and calls its "onCreate"

    inline static Value Function_Stop = 1, Function_Continue = 0;

    Value call(String event, Array<> arguments);
    void set(String variable, Value value);
    bool getBool(String variable) const; // true, or "true"
    void stop();

    HIDDEN Ref<::lua::State> lua; // null when the script couldn't be loaded, and after stop()

  private:
    void setStartingVariables();
};

} // namespace editors
