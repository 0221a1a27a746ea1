/*
 * Compiles `if` and the loops into jumps whose distances are filled in once their targets are
 * known. `loopBody` opens an entry in `loops`, where breaks and continues gather while the body is
 * compiled, and `endLoop` closes it, so the two must come in pairs.
 */
#include "hscript/compiler/function_compiler.h"

namespace hscript {

void FunctionCompiler::branch(const Node* node, int target) {
    Jumps otherwise;
    condition(node->parts[0], false, otherwise);
    evaluate(node->parts[1], target);
    // With no else part and no wanted value, there is nothing to jump over.
    if (!node->parts[2] && target == NOWHERE) return landHere(otherwise);
    int end = jump();
    landHere(otherwise);
    if (node->parts[2]) evaluate(node->parts[2], target);
    else nothing(target);
    land(end, here());
}

void FunctionCompiler::whileLoop(const Node* node, int target) {
    int start = here();
    Jumps end;
    condition(node->parts[0], false, end);
    loopBody(node->parts[1]);
    jumpBack(start);
    landHere(end);
    endLoop(target);
}

void FunctionCompiler::doWhileLoop(const Node* node, int target) {
    int start = here();
    loopBody(node->parts[0]);
    Jumps end;
    // `loopBody` lands the continues at its end, so here they lead to the condition, which is
    // tested again.
    condition(node->parts[1], false, end);
    jumpBack(start);
    landHere(end);
    endLoop(target);
}

void FunctionCompiler::forRange(const Node* node, int target) {
    // The registers must be adjacent, as the instructions get only the first: two for the state,
    // then the loop variable.
    int state = reserve(3);
    evaluate(node->parts[0], state);
    evaluate(node->parts[1], state + 1);
    node->variable->place = state + 2;
    line = node->line;
    emit(Op::StartRange, state);
    walk(node, node->parts[2], Op::NextRange, state, target);
}

void FunctionCompiler::forEach(const Node* node, int target) {
    int state = reserve(node->second ? 4 : 3);
    evaluate(node->parts[0], state);
    node->variable->place = state + 2;
    if (node->second) node->second->place = state + 3;
    line = node->line;
    emit(node->second ? Op::StartPairs : Op::StartWalk, state);
    walk(node, node->parts[1], node->second ? Op::NextPair : Op::NextElement, state, target);
}

// The advancing instruction stands behind the body and is jumped to first, so an empty walk never
// enters it. While there is more it jumps back to `start`, where shared variables are boxed anew
// for each round. With `start` at 10 and the instruction at 20, its distance is 10 - 20 - 1 = -11.
void FunctionCompiler::walk(const Node* node, const Node* body, Op advance, int state, int target) {
    int first = jump(), start = here();
    box(node->variable);
    if (node->second) box(node->second);
    loopBody(body);
    line = node->line;
    land(first, here());
    land(emitWide(advance, state, 0), start);
    endLoop(target);
}

void FunctionCompiler::loopBody(const Node* node) { // up to where `continue` leads
    loops.emplace_back();
    evaluate(node, NOWHERE);
    landHere(loops.back().continues);
}

void FunctionCompiler::endLoop(int target) {
    landHere(loops.back().breaks);
    loops.pop_back();
    nothing(target);
}

} // namespace hscript
