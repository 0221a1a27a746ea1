/*
 * Compiles `switch` by trying the cases in order. `match` emits tests that go on behind when the
 * pattern fits and otherwise jump to `fails`, which leads to the next case; nested patterns pass
 * the same list down. Names are given registers before the tests, and `take` fills them during the
 * match, so the guard and the body can read them.
 */
#include "hscript/compiler/function_compiler.h"

namespace hscript {

void FunctionCompiler::switchCase(const Node* node, int target) {
    // Always a copy, so a guard that assigns the local switched on doesn't change what later cases
    // are compared with.
    int subject = reserve();
    evaluate(node->parts[0], subject);
    Jumps ends;
    const Node* otherwise = nullptr;
    for (size_t i = 1; i < node->parts.size(); ++i) {
        const Node* each = node->parts[i];
        // The case without a pattern is compiled last wherever it stands, so it can't hide those
        // behind it.
        if (!each->parts[0]) {
            otherwise = each->parts[2];
            continue;
        }
        Temporaries temporaries(*this);
        Jumps fails;
        // Has to come before `match`, which gives back its registers at the end; a name reserved
        // in there would be overwritten by the body.
        reserveNames(each->parts[0]);
        match(each->parts[0], subject, fails);
        if (each->parts[1]) condition(each->parts[1], false, fails);
        evaluate(each->parts[2], target);
        ends.push_back(jump());
        landHere(fails);
    }
    if (otherwise) evaluate(otherwise, target);
    else nothing(target);
    landHere(ends);
}

void FunctionCompiler::reserveNames(const Node* pattern) { // they live as long as the case
    bool isExpression = pattern->kind == Syntax::Same;
    // A variable met a second time keeps its register.
    if (pattern->variable && pattern->variable->place < 0) pattern->variable->place = reserve();
    // The part of Same and the first part of Extract are expressions, not patterns, and bind no
    // names.
    for (const Node* part : pattern->parts)
        if (!isExpression && !(pattern->kind == Syntax::Extract && part == pattern->parts[0]))
            reserveNames(part);
}

void FunctionCompiler::match(const Node* pattern, int subject, Jumps& fails) {
    Temporaries temporaries(*this);
    line = pattern->line;
    switch (pattern->kind) {
    case Syntax::Anything: return;
    case Syntax::Capture: return take(pattern, subject);
    case Syntax::Same:
        emitWithOperand(Op::IfEqual, false, subject, pattern->parts[0], true);
        fails.push_back(jump());
        return;
    case Syntax::NameOrCapture: {
        // A global of that name makes this a comparison, otherwise the name takes any value. After
        // an equal comparison it takes the subject as well.
        Jumps unknown;
        matchKnown(pattern->name, subject, false, fails, unknown);
        landHere(unknown);
        return take(pattern, subject);
    }
    case Syntax::ListOf: return matchList(pattern, subject, fails);
    case Syntax::RecordWith: return matchRecord(pattern, subject, fails);
    case Syntax::EnumValue: return matchEnum(pattern, subject, fails);
    case Syntax::Extract: {
        // First, so that the expression can read the subject through the variable; its value is
        // then matched with the inner pattern.
        take(pattern, subject);
        int value = operand(pattern->parts[0]);
        return match(pattern->parts[1], value, fails);
    }
    case Syntax::AnyOf: {
        // Failures of the left side lead to the right one; only those of the right side reach
        // `fails`.
        Jumps fits, next;
        match(pattern->parts[0], subject, next);
        fits.push_back(jump());
        landHere(next);
        match(pattern->parts[1], subject, fails);
        return landHere(fits);
    }
    default: tooLarge(); // there are no other patterns
    }
}

void FunctionCompiler::take(const Node* pattern, int subject) {
    emit(Op::Move, pattern->variable->place, subject);
    box(pattern->variable);
}

// Jumps to `outcome` when the global has the value (or has not), to `unknown` when there is none.
void FunctionCompiler::matchKnown(Name name, int subject, bool wanted, Jumps& outcome, Jumps& unknown) {
    // One entry serves both the question whether the global exists and its reading.
    int site = global(name), value = reserve();
    jumpIf(Op::IfKnown, false, site, 0, unknown);
    emit(Op::GetGlobal, value, site);
    jumpIf(Op::IfEqual, wanted, subject, value, outcome);
}

void FunctionCompiler::matchList(const Node* pattern, int subject, Jumps& fails) {
    jumpIf(Op::IfList, false, subject, int(pattern->parts.size()), fails);
    for (size_t i = 0; i < pattern->parts.size(); ++i) {
        // The registers are free again after each element; names taken from it have their own.
        Temporaries temporaries(*this);
        int index = reserve(), element = reserve();
        loadConstant(index, int(i));
        emit(Op::GetIndex, element, subject, index);
        match(pattern->parts[i], element, fails);
    }
}

void FunctionCompiler::matchRecord(const Node* pattern, int subject, Jumps& fails) {
    // Has to precede the fields, and is the only test for a record pattern without any.
    jumpIf(Op::IfNull, true, subject, 0, fails);
    for (size_t i = 0; i < pattern->parts.size(); ++i) {
        Temporaries temporaries(*this);
        int value = reserve();
        emit(Op::GetField, value, subject, member(pattern->names[i]));
        match(pattern->parts[i], value, fails);
    }
}

void FunctionCompiler::matchEnum(const Node* pattern, int subject, Jumps& fails) { // Duo(true), or just LEFT
    int name = constant(pattern->name.text());
    if (pattern->flag) {
        jumpIf(Op::IfEnum, false, subject, name, fails);
        for (size_t i = 0; i < pattern->parts.size(); ++i) {
            Temporaries temporaries(*this);
            int value = reserve();
            emit(Op::EnumParameter, value, subject, int(i));
            match(pattern->parts[i], value, fails);
        }
        return;
    }
    // Without parameters, either an enum value of that name fits or a subject equal to the global
    // so named. An unknown global fails at once, an unequal one by the jump below.
    Jumps fits;
    jumpIf(Op::IfEnum, true, subject, name, fits);
    matchKnown(pattern->name, subject, true, fits, fails);
    fails.push_back(jump());
    landHere(fits);
}

} // namespace hscript
