#pragma once

#include "hscript/sites.h"

#include <vector>

// What the machine runs: instructions that work on numbered registers. A function's arguments come first,
// then the boxes of the outer locals that it uses, then its own locals and intermediate values.
namespace hscript {

// a, b and c are registers unless something else is said. "k" stands for a constant.
// Each If… compares and is followed by a Jump, which is taken when the outcome is `a`.
// Operators with a …Constant twin find c among the constants there.
enum class Op : uint16_t {
    Move,         // a = b
    Constant,     // a = constants[wide]
    GetGlobal,    // a = globals[b]
    SetGlobal,    // globals[b] = a
    SetMissing,   // the same, unless it exists
    ExtendGlobal, // a, globals[b] = a + c, where a is what the global held
    GetQualified, // a = the class with the path constants[c]; globals[b] is its first name
    Box,          // a = a new box with a in it
    GetBox,       // a = what is in b
    SetBox,       // what is in b = a
    ExtendBox,    // a, what is in b = a + c, where a is what was in it
    Self,         // a = the running function
    Closure,      // a = functions[b]
    GetField,     // a = b.members[c]
    GetMessage,   // a = the text of a caught error b
    SetField,     // b.members[c] = a
    AssignField,  // the same, and a = what the setter gave
    GetIndex,     // a = b[c]
    SetIndex,     // b[c] = a
    NewList,      // a = []
    NewMap,
    NewRecord,
    Append,     // a.push(b)
    Call,       // a = a(a + 1, …), with b arguments
    CallMember, // a = a.members[c](a + 1, …), with b arguments
    New,        // a = new constants[c](a + 1, …), with b arguments
    Return,     // a
    ReturnNull,
    Throw, // a

    Add,
    AddConstant, // a = b + c
    Subtract,
    SubtractConstant,
    Multiply,
    MultiplyConstant,
    Divide,
    DivideConstant,
    Modulo,
    ModuloConstant,
    And,
    Or,
    Xor,
    ShiftLeft,
    ShiftRight,
    ShiftRightUnsigned,
    Negate,     // a = -b
    Complement, // a = ~b

    Jump,   // by `wide`
    Loop,   // the same, backwards: here a script can be stopped
    IfTrue, // b
    IfNull, // b
    IfEqual,
    IfEqualConstant, // b, c
    IfLess,
    IfLessConstant,
    IfLessOrEqual,
    IfLessOrEqualConstant,
    IfMore,
    IfMoreConstant,
    IfMoreOrEqual,
    IfMoreOrEqualConstant,
    IfKnown,       // globals[b] exists
    IfList,        // b is a list with c elements
    IfEnum,        // b is an enum value with the name constants[c]
    EnumParameter, // a = parameter number c of b

    StartRange, // a, a + 1 become whole numbers
    NextRange,  // a + 2 = a++ and jump by `wide`, while a < a + 1
    StartWalk,  // a, a + 1 = the state of a walk through a
    StartPairs,
    NextElement, // a + 2 = the next one and jump by `wide`, while there is one
    NextPair,    // a + 2, a + 3 = the next key and value

    IsType,    // a = whether b is of the type constants[c]
    CheckType, // a has to be of the type constants[c]
    Import,    // constants[a] is the path; globals[b]; c: the whole package
    Using,     // constants[a]
};

struct Instruction {
    Op op;
    uint16_t a = 0;
    union {
        struct {
            uint16_t b, c;
        };
        int wide;
    };
    Instruction(Op op, int a, int b, int c) : op(op), a(uint16_t(a)), b(uint16_t(b)), c(uint16_t(c)) {}
};

struct Handler { // of the errors between two instructions
    int from, to;
    int target;
    int place;   // the register that gets the error's value
    String type; // null: any
};

class FunctionCode final : public Counted {
  public:
    Name name;
    String file;
    int parameters = 0;
    int registers = 0;
    bool hasRest = false; // the last parameter is a list of all further arguments
    std::vector<Instruction> instructions;
    std::vector<int> lines; // of each instruction
    std::vector<Value> constants;
    std::vector<GlobalSite> globals;
    std::vector<FieldSite> members;
    std::vector<Ref<FunctionCode>> functions;
    std::vector<int> captured;     // registers of the surrounding function whose boxes this one uses
    std::vector<Handler> handlers; // inner ones first
};

} // namespace hscript
