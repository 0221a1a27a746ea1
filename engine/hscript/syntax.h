#pragma once

#include "runtime/value.h"

#include <deque>
#include <vector>

// The tree that the reader makes of a source text and the compiler turns into code. It lives only in between.
namespace hscript {

// Raised by reader and compiler. `Parser` adds file and line to the text.
struct SyntaxError {
    std::string text;
    int line;
};

struct FunctionSyntax;

// A local. Those that an inner function uses too live in a box of their own, shared by both.
struct Variable {
    Name name;
    FunctionSyntax* owner;
    bool isShared = false;
    bool isUsed = false;
    bool isCaught = false; // holds what a `catch` caught
    int place = -1;        // its register, once the compiler has come to it
};

enum class Syntax : uint8_t {
    // What stands in `parts` is listed behind each. "?" may be null.
    Constant,      // value
    Local,         // variable
    Global,        // name
    QualifiedName, // the same as Fields; name: the first one, value: the whole path. A class
                   // (haxe.Json), unless there is a variable of the first name
    Field,         // object; name
    SafeField,     // object; name. When the object is null, so is the whole surrounding Chain
    Chain,         // an expression with SafeFields
    Index,         // object, index
    Call,          // function, arguments…
    New,           // arguments…; the class is the path in `names`
    List,          // elements…
    MapLiteral,    // key, value, key, value…
    Record,        // values…; names
    Comprehension, // the loop, with Yields inside; `flag`: makes a map
    Yield,         // element, or key and value
    Closure,       // function
    Not,
    Negate,
    Complement,
    Add,
    Subtract,
    Multiply,
    Divide,
    Modulo,
    ShiftLeft,
    ShiftRight,
    ShiftRightUnsigned,
    And,
    Or,
    Xor,
    Equal,
    NotEqual,
    Less,
    LessEqual,
    Greater,
    GreaterEqual,
    IsType, // expression; names: the type
    Cast,   // expression; names: the type
    BothTrue,
    EitherTrue,
    Coalesce, // a ?? b
    Assign,   // target, value
    Extend,   // target, operands…: the target plus one after the other. The target is a Local or Global
    Update,   // target, value; `operation` joins both
    UpdateMissing, // target, value: ??=
    Increment,     // target, the amount; `flag`: gives the value from before
    Block,         // statements…
    Declare,       // initial value?; variable
    DeclareGlobal, // value; name; `flag`: a function, which code above it may call
    If,            // condition, then, else?
    While,         // condition, body
    DoWhile,       // body, condition
    ForRange,      // first, end, body; variable
    ForEach,       // collection, body; variable, and `second` for key => value
    Break,
    Continue,
    Return, // value?
    Throw,  // value
    Try,    // body, then a Catch for each
    Catch,  // body; variable; names: the type, or none
    Switch, // subject, then a Case for each
    Case,   // pattern? (none: default), guard?, body
    Import, // names; `name`: what it is stored under; `flag`: everything in the package
    Using,  // names

    // Patterns of a Case
    Anything,      // _
    Same,          // expression that has to be equal
    Capture,       // variable
    NameOrCapture, // name, variable: a known name has to be equal, an unknown one takes the value
    ListOf,        // patterns…
    RecordWith,    // patterns…; names
    EnumValue,     // patterns…; name, and `flag` when it has brackets
    Extract,       // expression, pattern; variable: `_` in the expression
    AnyOf,         // patterns…
};

struct Node {
    Syntax kind;
    Syntax operation = Syntax::Constant;
    bool flag = false;
    bool assignsLocal = false; // somewhere in it: operands before it have to be copied
    int line = 0;
    int depth = 0; // levels below
    Name name;
    Variable* variable = nullptr;
    Variable* second = nullptr;
    FunctionSyntax* function = nullptr;
    Value value;
    std::vector<Node*> parts;
    std::vector<Name> names;
};

struct Parameter {
    Variable* variable;
    Node* initial = nullptr;
};

struct FunctionSyntax {
    FunctionSyntax* outer = nullptr;
    Name name;
    Variable* self = nullptr; // what a local function calls itself
    std::vector<Parameter> parameters;
    bool hasRest = false;            // the last parameter takes all further arguments as a list
    std::vector<Variable*> captured; // locals of outer functions that it uses
    Node* body = nullptr;
};

// Everything lies in these lists, so that freeing a deep tree takes no deep calls.
struct Tree {
    std::deque<Node> nodes;
    std::deque<Variable> variables;
    std::deque<FunctionSyntax> functions;
    FunctionSyntax* program = nullptr;
};

} // namespace hscript
