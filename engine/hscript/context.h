#pragma once

#include "runtime/script_call.h"
#include "runtime/script_rights.h"
#include "runtime/value.h"

namespace hscript {

struct Position {
    String file;
    int line = 0; // 0: nowhere
};

class Box;

// What all functions of one interpreter share. They hold it, and not the interpreter: that is held by its
// owner alone, and takes the variables with it when it goes.
class Context final : public Counted {
  public:
    Map<String, Value> variables;
    Array<const Class*> extensions;                     // of `using`
    Array<String> missing;                              // imports that the player has been told of
    Function onError;                                   // see Interp::handleErrors
    Position failure;                                   // where the last error came from, until the next run
    Box* boxes = nullptr;                               // all that exist
    const int era = ScriptCall::era;                    // in which its callbacks were made
    int running = 0;                                    // calls from outside that have not returned yet
    ScriptRights::Of asking = ScriptRights::Of::Script; // what the functions may do to the machine

    // Empties variables and boxes, which cuts the circles of functions that hold each other. From then on its
    // functions do nothing. Waits until the outermost running call has returned.
    void end();
    bool isOver() const { return ends && !running; }

    struct Running { // held during each call from outside
        explicit Running(Context& context) : context(context) { ++context.running; }
        ~Running() {
            if (--context.running == 0 && context.ends) context.end();
        }
        Context& context;
    };

  private:
    bool ends = false;
};

// A local that an inner function uses too.
class Box final : public Container {
  public:
    Box(Context& context, Value value);
    ~Box() override;
    Value value;

  private:
    void addHeld(Held& held) const override { add(value, held); }
    void empty() override { value = nullptr; }

    friend class Context;
    Ref<Context> context;
    Box *previous = nullptr, *next;
};

} // namespace hscript
