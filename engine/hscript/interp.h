#pragma once

#include "hscript/parser.h"

namespace hscript {

class Context;

// Runs programs and keeps what they define.
//
//     Ref<Interp> interp = make<Interp>();
//     interp->variables.set("game", state);
//     interp->execute(make<Parser>()->parseString("function update(elapsed) game.zoom += elapsed;"));
//     interp->callMethod("update", {0.016});
//
// On the way from text to result: the lexer makes tokens, the reader a tree, the compiler instructions, and
// the machine runs them.
//
// Errors of a script are raised as `Error`; posInfos() then tells the place. Functions of a script are
// ordinary function values and may outlive the interpreter, but then they do nothing.
class Interp : public Object {
  public:
    using Variables = Map<String, Value>;

    Interp();
    ~Interp() override;

    // The top-level functions and variables of all programs, and what the outside adds to them.
    READ_PROPERTY(Variables, variables);
    Variables get_variables() const;

    // Gives the value of a top-level `return`, else of the last expression.
    Value execute(const Ref<Program>& program);
    // A name without a function is worth a log line, no more: gives null.
    Value callMethod(const String& name, const Array<>& arguments = {});
    // {fileName, lineNumber} of what is running, or of the last error; line 0 when there is neither.
    Record posInfos() const;
    // Lets go of all variables, as soon as no function of the interpreter is running.
    void destroy();

    // Takes the errors of functions that the game calls as plain values, as a timer calls its callback: there
    // is nobody else to catch them. Errors in execute() and callMethod() still go to their callers.
    HIDDEN void handleErrors(const Function& handler);

    // The player has allowed the code that comes now to start programs.
    HIDDEN void allowPrograms();

  private:
    Ref<Context> context;
};

} // namespace hscript
