#pragma once

#include "hscript/code.h"
#include "hscript/context.h"

// Runs the functions of scripts. All of them share one stack of registers, so that a script which calls
// another one, or itself, takes no stack of the program.
namespace hscript {

class ScriptFunction final : public FunctionBody {
  public:
    ScriptFunction(Ref<FunctionCode> code, Ref<Context> context)
        : code(std::move(code)), context(std::move(context)),
          rights(std::max(this->context->asking, ScriptRights::current().of), ScriptRights::current().home) {}
    Value call(const Value* arguments, int count) override;

    const Ref<FunctionCode> code;
    const Ref<Context> context;
    const ScriptRights::Asking rights; // those of the code that made it
    std::vector<Value> captured;       // boxes

  private:
    void addHeld(Held& held) const override {
        for (const Value& box : captured) add(box, held);
    }
    Value callAttended(const Value* arguments, int count); // by somebody who deals with errors
};

// The place in the innermost function of a context that is running, or of any when it is null.
Position runningPosition(const Context* context);

} // namespace hscript
