/*
 * Compiles blocks, declarations, imports, `return`, `throw` and `try` into instructions. `target`
 * is the register that receives a statement's value; declarations and imports have none and put
 * null there through nothing().
 */
#include "hscript/compiler/function_compiler.h"

namespace hscript {

void FunctionCompiler::block(const Node* node, int target) {
    size_t count = node->parts.size();
    for (size_t i = 0; i < count; ++i) evaluateStatement(node->parts[i], i + 1 == count ? target : NOWHERE);
    if (count == 0) nothing(target);
}

// Locals stay in their registers until the block ends, see block().
void FunctionCompiler::evaluateStatement(const Node* node, int target) {
    // The place has to be known before evaluate(), because declare() writes the initial value
    // straight into it.
    if (node->kind == Syntax::Declare) node->variable->place = reserve();
    evaluate(node, target);
}

void FunctionCompiler::declare(const Node* node, int target) {
    Variable* variable = node->variable;
    if (node->parts[0]) evaluate(node->parts[0], variable->place);
    else nothing(variable->place);
    // The initial value must lie in the register by now: Op::Box moves it from there into the new
    // box.
    box(variable);
    nothing(target);
}

void FunctionCompiler::declareGlobal(const Node* node, int target) {
    int value = operand(node->parts[0]);
    // Evaluating the operand may have moved `line`, and an error of the instruction itself belongs
    // to this node.
    line = node->line;
    emit(Op::SetGlobal, value, global(node->name));
    nothing(target);
}

void FunctionCompiler::import(const Node* node, int target) {
    emit(Op::Import, constant(dotted(node->names)), global(node->name), node->flag);
    nothing(target);
}

void FunctionCompiler::returnValue(const Node* node) {
    if (!node->parts[0]) {
        emit(Op::ReturnNull);
        return;
    }
    int value = operand(node->parts[0]);
    line = node->line;
    emit(Op::Return, value);
}

void FunctionCompiler::throwValue(const Node* node) {
    int value = operand(node->parts[0]);
    line = node->line;
    emit(Op::Throw, value);
}

void FunctionCompiler::tryCatch(const Node* node, int target) {
    int from = here();
    evaluate(node->parts[0], target);
    // The jump over the handlers lies at `to` and thus outside the range. Handlers of a `try`
    // inside the body are in the list already, so the machine, which takes the first that fits,
    // finds the innermost.
    int to = here();
    Jumps ends = {jump()};
    for (size_t i = 1; i < node->parts.size(); ++i) {
        Temporaries temporaries(*this);
        const Node* handler = node->parts[i];
        handler->variable->place = reserve();
        String type = handler->names.empty() ? String() : dotted(handler->names);
        code->handlers.push_back({from, to, here(), handler->variable->place, type});
        line = handler->line;
        box(handler->variable);
        evaluate(handler->parts[0], target);
        ends.push_back(jump());
    }
    landHere(ends);
}

} // namespace hscript
