/*
 * Passes calls from outside on to the context, which the script's functions share and keep alive
 * after the interpreter has gone. Both destroy() and the destructor therefore only tell it to end.
 */
#include "hscript/interp.h"

#include "hscript/machine.h"
#include "platform/log.h"

namespace hscript {

Interp::Interp() : context(make<Context>()) {}
Interp::~Interp() { context->end(); }

Interp::Variables Interp::get_variables() const { return context->variables; }

void Interp::handleErrors(const Function& handler) { context->onError = handler; }

Value Interp::execute(const Ref<Program>& program) {
    // While this is held, ScriptFunction::call() lets errors through to the caller and does not
    // hand them to onError.
    Context::Running running(*context);
    return make<ScriptFunction>(program->code, context)->call(nullptr, 0);
}

Value Interp::callMethod(const String& name, const Array<>& arguments) {
    Context::Running running(*context);
    Value function = context->variables.get(name);
    if (function.isFunction()) return function.to<Function>().call(arguments);
    platform::log(
        (context->variables.exists(name) ? name + " is not a function" : "There is no function " + name)
            .view());
    return {};
}

Record Interp::posInfos() const {
    // The last error comes first, since its frames have already left the stack.
    Position position = context->failure.line ? context->failure : runningPosition(context.get());
    return {{"fileName", position.file}, {"lineNumber", position.line}};
}

void Interp::allowPrograms() { context->asking = ScriptRights::Of::AllowedScript; }

void Interp::destroy() { context->end(); }

} // namespace hscript
