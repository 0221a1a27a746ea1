/*
 * Compiles whole functions and the program. The registers of a function start with its parameters,
 * followed by the captured variables, and temporaries come after them; `placeOf` depends on this
 * layout. An inner function is compiled while its outer compiler is still at work, because it asks
 * that one where the captured variables are.
 */
#include "hscript/compiler.h"
#include "hscript/compiler/function_compiler.h"

namespace hscript {

Ref<FunctionCode> FunctionCompiler::compileFunction() {
    code->parameters = int(syntax.parameters.size());
    code->hasRest = syntax.hasRest;
    reserve(code->parameters);
    // With two parameters and one captured variable, the parameters are in 0 and 1 and the
    // captured one in 2.
    firstCaptured = reserve(int(syntax.captured.size()));
    for (Variable* variable : syntax.captured) code->captured.push_back(outer->placeOf(variable));
    line = syntax.body->line;
    if (syntax.self && syntax.self->isUsed) {
        syntax.self->place = reserve();
        emit(Op::Self, syntax.self->place);
        box(syntax.self);
    }
    for (int i = 0; i < code->parameters; ++i) parameter(syntax.parameters[size_t(i)], i);
    evaluate(syntax.body, NOWHERE);
    emit(Op::ReturnNull);
    return code;
}

void FunctionCompiler::parameter(const Parameter& parameter, int place) {
    parameter.variable->place = place;
    if (parameter.initial) {
        Jumps given;
        // A null argument counts as not given. The box comes last, since the initial value is
        // written to the bare register.
        jumpIf(Op::IfNull, false, place, 0, given);
        evaluate(parameter.initial, place);
        landHere(given);
    }
    box(parameter.variable);
}

int FunctionCompiler::closure(const Node* node) {
    auto known = closures.find(node);
    // A node can be reached twice, as by `declareEarly` and then in the body; it is compiled once
    // and keeps its index.
    if (known != closures.end()) return known->second;
    code->functions.push_back(FunctionCompiler(*node->function, code->file, this).compileFunction());
    line = node->line;
    return closures[node] = added(code->functions);
}

Ref<FunctionCode> FunctionCompiler::compileProgram() {
    for (const Node* statement : syntax.body->parts)
        if (statement->kind == Syntax::DeclareGlobal && statement->flag) declareEarly(statement);
    // The value of the body is what the program returns.
    int result = reserve();
    evaluate(syntax.body, result);
    emit(Op::Return, result);
    return code;
}

// Functions of the script are known from its first line on, unless there is something else of that name.
void FunctionCompiler::declareEarly(const Node* node) {
    Temporaries temporaries(*this);
    emit(Op::SetMissing, operand(node->parts[0]), global(node->name));
}

String dotted(const std::vector<Name>& names) {
    std::string path;
    // The names a, b and C give "a.b.C", no names an empty path.
    for (Name name : names) path += (path.empty() ? "" : ".") + std::string(name.view());
    return path;
}

Ref<FunctionCode> compile(const Tree& tree, const String& file) {
    return FunctionCompiler(*tree.program, file, nullptr).compileProgram();
}

} // namespace hscript
