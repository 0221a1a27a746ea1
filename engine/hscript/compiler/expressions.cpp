/*
 * Compiles expressions, and sends every other kind of node to its method. `evaluate` is the entry
 * for both; it frees the registers taken on the way, so a result survives only in the target that
 * the caller has reserved. Conditions become jumps in `condition`, without a boolean in between,
 * and `truth` makes a value of them where one is wanted.
 */
#include "hscript/compiler/function_compiler.h"

namespace hscript {

// Relies on the order of Op: the variant that takes a constant has to follow directly after its
// plain operator.
static Op twin(Op op) { return Op(int(op) + 1); }

void FunctionCompiler::evaluate(const Node* node, int target) {
    Temporaries temporaries(*this);
    line = node->line;
    if (const SimpleOperator* found = findOperator(ARITHMETIC, node->kind))
        return arithmetic(*found, node, target);
    switch (node->kind) {
    case Syntax::Block: return block(node, target);
    case Syntax::Declare: return declare(node, target);
    case Syntax::DeclareGlobal: return declareGlobal(node, target);
    case Syntax::Assign: return assign(node, target);
    case Syntax::Extend: return extend(node, target);
    case Syntax::Update: return update(node, target);
    case Syntax::UpdateMissing: return updateMissing(node, target);
    case Syntax::Increment: return increment(node, target);
    case Syntax::If: return branch(node, target);
    case Syntax::While: return whileLoop(node, target);
    case Syntax::DoWhile: return doWhileLoop(node, target);
    case Syntax::ForRange: return forRange(node, target);
    case Syntax::ForEach: return forEach(node, target);
    // The jump is left open until `endLoop` or, for a continue, `loopBody` lands it. Both kinds
    // need a loop around them, as `loops` must not be empty here.
    case Syntax::Break: loops.back().breaks.push_back(jump()); return;
    case Syntax::Continue: loops.back().continues.push_back(jump()); return;
    case Syntax::Return: return returnValue(node);
    case Syntax::Try: return tryCatch(node, target);
    case Syntax::Switch: return switchCase(node, target);
    case Syntax::Yield: return yield(node);
    case Syntax::Import: return import(node, target);
    case Syntax::Using: emit(Op::Using, constant(dotted(node->names))); return nothing(target);
    case Syntax::Throw: return throwValue(node);
    // Instructions need a real register even if nobody wants the value, so a temporary one takes
    // it.
    default: return expression(node, target == NOWHERE ? reserve() : target);
    }
}

void FunctionCompiler::expression(const Node* node, int target) {
    switch (node->kind) {
    case Syntax::Constant: return loadConstant(target, node->value);
    case Syntax::Local:
        if (node->variable->isShared) emit(Op::GetBox, target, placeOf(node->variable));
        else move(target, placeOf(node->variable));
        return;
    case Syntax::Global: emit(Op::GetGlobal, target, global(node->name)); return;
    case Syntax::QualifiedName: return qualifiedName(node, target);
    case Syntax::Field:
    case Syntax::SafeField: return field(node, target);
    case Syntax::Index: return index(node, target);
    case Syntax::Chain: return chain(node, target);
    case Syntax::Call: return call(node, target);
    case Syntax::New: return construct(node, target);
    case Syntax::List: return list(node, target);
    case Syntax::MapLiteral: return mapLiteral(node, target);
    case Syntax::Record: return record(node, target);
    case Syntax::Comprehension: return comprehension(node, target);
    case Syntax::Closure: emit(Op::Closure, target, closure(node)); return;
    case Syntax::Negate: return unary(Op::Negate, node, target);
    case Syntax::Complement: return unary(Op::Complement, node, target);
    case Syntax::Coalesce: return coalesce(node, target);
    case Syntax::IsType: return typed(Op::IsType, node, target);
    case Syntax::Cast: return typed(Op::CheckType, node, target);
    default: return truth(node, target); // comparisons, !, &&, ||
    }
}

// The target is written by the last instruction alone, which lets `assign` pass a local that the
// operands read. The left side is copied if the right one assigns a local: with x = 1, `x + (x =
// 2)` is 1 + 2 = 3, not 4.
void FunctionCompiler::arithmetic(const SimpleOperator& found, const Node* node, int target) {
    if (target == NOWHERE) target = reserve();
    int left = operandBefore(node->parts[0], node->parts[1]);
    line = node->line;
    emitWithOperand(found.op, target, left, node->parts[1], found.hasConstantTwin);
}

void FunctionCompiler::emitWithOperand(Op op, int a, int b, const Node* c, bool hasConstantTwin) {
    int where = line;
    // Once the constants have used up the indexes that fit an operand, the value goes through a
    // register, whose loading instruction has a wider index.
    if (hasConstantTwin && c->kind == Syntax::Constant && hasRoomForConstants()) {
        emit(twin(op), a, b, constant(c->value));
        return;
    }
    int place = operand(c);
    // Evaluating the operand may have moved `line` on to a later one.
    line = where;
    emit(op, a, b, place);
}

void FunctionCompiler::unary(Op op, const Node* node, int target) {
    int value = operand(node->parts[0]);
    line = node->line;
    emit(op, target, value);
}

void FunctionCompiler::typed(Op op, const Node* node, int target) {
    evaluate(node->parts[0], target);
    line = node->line;
    String type = node->names.empty() ? "Dynamic" : dotted(node->names);
    // IsType replaces the value by its answer, while CheckType names no second register and leaves
    // the value as the result.
    if (op == Op::IsType) emit(op, target, target, constant(type));
    else emit(op, target, 0, constant(type));
}

void FunctionCompiler::coalesce(const Node* node, int target) {
    evaluate(node->parts[0], target);
    Jumps known;
    jumpIf(Op::IfNull, false, target, 0, known);
    evaluate(node->parts[1], target);
    landHere(known);
}

void FunctionCompiler::condition(const Node* node, bool wanted, Jumps& jumps) {
    Temporaries temporaries(*this);
    // Decided now: a `while (true)` gets no test at all, a `while (false)` a plain jump to its
    // end.
    if (node->kind == Syntax::Constant) {
        if (node->value.toBool() == wanted) jumps.push_back(jump());
        return;
    }
    if (node->kind == Syntax::Not) return condition(node->parts[0], !wanted, jumps);
    if (node->kind == Syntax::BothTrue || node->kind == Syntax::EitherTrue) {
        bool decidesAlone = node->kind == Syntax::EitherTrue; // what one side has to be to decide
        // One side is enough to jump, as for `a || b` wanted true or `a && b` wanted false, so
        // both share the same outcome.
        if (wanted == decidesAlone) {
            condition(node->parts[0], wanted, jumps);
            return condition(node->parts[1], wanted, jumps);
        }
        // Here both sides have to agree. For `a && b` wanted true, a false a skips b and lands
        // right behind, without a jump to the wanted place.
        Jumps decided;
        condition(node->parts[0], !wanted, decided);
        condition(node->parts[1], wanted, jumps);
        return landHere(decided);
    }
    bool isInverse = node->kind == Syntax::NotEqual;
    if (const SimpleOperator* found = findOperator(COMPARISONS, isInverse ? Syntax::Equal : node->kind)) {
        int left = operandBefore(node->parts[0], node->parts[1]);
        line = node->line;
        // Equality with the wanted truth turned round serves for NotEqual. The Jump must follow
        // the test directly, which decides whether it is carried out.
        emitWithOperand(found->op, wanted != isInverse, left, node->parts[1], found->hasConstantTwin);
        jumps.push_back(jump());
        return;
    }
    int value = operand(node);
    line = node->line;
    jumpIf(Op::IfTrue, wanted, value, 0, jumps);
}

// A new kind of node needs its own case in `expression`: falling through to here, it would go from
// `condition` to `operand` and back without end.
void FunctionCompiler::truth(const Node* node, int target) {
    Jumps whenTrue;
    condition(node, true, whenTrue);
    loadConstant(target, false);
    int end = jump();
    landHere(whenTrue);
    loadConstant(target, true);
    land(end, here());
}

} // namespace hscript
