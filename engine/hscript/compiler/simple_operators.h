/*
 * Pairs operators of the syntax tree with the machine instructions that compute or test them.
 * findOperator() walks one of the tables and gives the matching row, or null when the table has
 * none, so a caller can try one table and then the other.
 */
#pragma once

#include "hscript/code.h"
#include "hscript/syntax.h"

namespace hscript {

// An operator that is one instruction on two registers.
struct SimpleOperator {
    Syntax syntax;
    Op op;
    // True when the machine also has the instruction with `Constant` behind its name, which takes
    // the right operand from the constants and not from a register.
    bool hasConstantTwin;
};
inline constexpr SimpleOperator ARITHMETIC[] = {
    {Syntax::Add, Op::Add, true},
    {Syntax::Subtract, Op::Subtract, true},
    {Syntax::Multiply, Op::Multiply, true},
    {Syntax::Divide, Op::Divide, true},
    {Syntax::Modulo, Op::Modulo, true},
    {Syntax::And, Op::And, false},
    {Syntax::Or, Op::Or, false},
    {Syntax::Xor, Op::Xor, false},
    {Syntax::ShiftLeft, Op::ShiftLeft, false},
    {Syntax::ShiftRight, Op::ShiftRight, false},
    {Syntax::ShiftRightUnsigned, Op::ShiftRightUnsigned, false},
};
inline constexpr SimpleOperator COMPARISONS[] = {
    {Syntax::Equal, Op::IfEqual, true},
    {Syntax::Less, Op::IfLess, true},
    {Syntax::LessEqual, Op::IfLessOrEqual, true},
    {Syntax::Greater, Op::IfMore, true},
    {Syntax::GreaterEqual, Op::IfMoreOrEqual, true},
};

template <size_t SIZE>
const SimpleOperator* findOperator(const SimpleOperator (&table)[SIZE], Syntax syntax) {
    for (const SimpleOperator& each : table)
        if (each.syntax == syntax) return &each;
    return nullptr;
}

} // namespace hscript
