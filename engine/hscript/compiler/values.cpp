/*
 * Compiles expressions that read fields, call functions or build collections. Operands go into
 * registers first, then one instruction works on them, with `line` set again in between where the
 * operands may have moved it. chain() and comprehension() leave a member set for the nodes below
 * them: `chainEnds` for `?.` and `collection` for yield().
 */
#include "hscript/compiler/function_compiler.h"

namespace hscript {

void FunctionCompiler::field(const Node* node, int target) {
    int object = fieldOwner(node);
    const Node* owner = node->parts[0];
    // Anything can be thrown, a plain text too, so `message` of a caught variable is not looked up
    // as a field.
    bool isErrorText =
        owner->kind == Syntax::Local && owner->variable->isCaught && node->name == Name("message");
    if (isErrorText) emit(Op::GetMessage, target, object);
    else emit(Op::GetField, target, object, member(node->name));
}

int FunctionCompiler::fieldOwner(const Node* node, const Node* later) {
    int object = operandBefore(node->parts[0], later);
    line = node->line;
    // Needs an enclosing chain(), which owns the list that `chainEnds` points to.
    if (node->kind == Syntax::SafeField) jumpIf(Op::IfNull, true, object, 0, *chainEnds);
    return object;
}

void FunctionCompiler::index(const Node* node, int target) {
    int object = operandBefore(node->parts[0], node->parts[1]), index = operand(node->parts[1]);
    line = node->line;
    emit(Op::GetIndex, target, object, index);
}

void FunctionCompiler::qualifiedName(const Node* node, int target) {
    int first = global(node->name);
    Jumps unknown;
    // Decided at run time: if a variable has the first name, the path is read as fields, else the
    // whole name is looked up as a type.
    jumpIf(Op::IfKnown, false, first, 0, unknown);
    evaluate(node->parts[0], target);
    int end = jump();
    landHere(unknown);
    emit(Op::GetQualified, target, first, constant(node->value));
    land(end, here());
}

void FunctionCompiler::chain(const Node* node, int target) {
    Jumps ends, *outerEnds = std::exchange(chainEnds, &ends);
    evaluate(node->parts[0], target);
    // For `a?.b.c` with `a` null, the jump in `ends` skips both fields and the target becomes
    // null. An outer chain must get its own list back, as `ends` dies with this call.
    chainEnds = outerEnds;
    int end = jump();
    landHere(ends);
    nothing(target);
    land(end, here());
}

void FunctionCompiler::call(const Node* node, int target) {
    const Node* callee = node->parts[0];
    int base = callBase(target);
    if (callee->kind == Syntax::Field || callee->kind == Syntax::SafeField) {
        evaluate(callee->parts[0], base);
        line = callee->line;
        if (callee->kind == Syntax::SafeField) jumpIf(Op::IfNull, true, base, 0, *chainEnds);
        int count = arguments(node->parts, 1);
        line = callee->line;
        emit(Op::CallMember, base, count, member(callee->name));
    } else {
        evaluate(callee, base);
        int count = arguments(node->parts, 1);
        line = node->line;
        emit(Op::Call, base, count);
    }
    move(target, base);
}

void FunctionCompiler::construct(const Node* node, int target) {
    int base = callBase(target);
    int count = arguments(node->parts, 0);
    line = node->line;
    emit(Op::New, base, count, constant(dotted(node->names)));
    move(target, base);
}

// The function, or the object of a method, stands right below the arguments; the result takes its place.
// At the top of the registers the result is at once where it belongs.
int FunctionCompiler::callBase(int target) { return target == next - 1 ? target : reserve(); }

int FunctionCompiler::arguments(const std::vector<Node*>& parts, size_t first) {
    // Reserving before evaluating keeps the arguments side by side, with the temporaries of each
    // above it.
    for (size_t i = first; i < parts.size(); ++i) evaluate(parts[i], reserve());
    return int(parts.size() - first);
}

void FunctionCompiler::list(const Node* node, int target) {
    emit(Op::NewList, target);
    for (const Node* element : node->parts) {
        Temporaries temporaries(*this);
        emit(Op::Append, target, operand(element));
    }
}

void FunctionCompiler::mapLiteral(const Node* node, int target) {
    emit(Op::NewMap, target);
    for (size_t i = 0; i < node->parts.size(); i += 2) entry(target, node->parts[i], node->parts[i + 1]);
}

void FunctionCompiler::entry(int map, const Node* key, const Node* value) {
    Temporaries temporaries(*this);
    // The key is evaluated before the value, though SetIndex names the value first.
    int index = operandBefore(key, value);
    emit(Op::SetIndex, operand(value), map, index);
}

void FunctionCompiler::record(const Node* node, int target) {
    emit(Op::NewRecord, target);
    for (size_t i = 0; i < node->parts.size(); ++i) {
        Temporaries temporaries(*this);
        emit(Op::SetField, operand(node->parts[i]), target, member(node->names[i]));
    }
}

void FunctionCompiler::comprehension(const Node* node, int target) {
    emit(node->flag ? Op::NewMap : Op::NewList, target);
    // Saved for a comprehension inside another one: after the inner has ended, yield() must add to
    // the outer again.
    int outerCollection = std::exchange(collection, target);
    evaluate(node->parts[0], NOWHERE);
    collection = outerCollection;
}

void FunctionCompiler::yield(const Node* node) {
    if (node->parts.size() == 2) entry(collection, node->parts[0], node->parts[1]);
    else emit(Op::Append, collection, operand(node->parts[0]));
}

} // namespace hscript
