#pragma once

#include "hscript/compiler/code_writer.h"
#include "hscript/compiler/simple_operators.h"
#include "hscript/syntax.h"

#include <map>

namespace hscript {

inline constexpr int NOWHERE = -1; // as a target: the value is not wanted

// Turns the tree of one function into code; inner functions have a compiler of their own. Each file of this
// folder holds one kind of node.
class FunctionCompiler : CodeWriter {
  public:
    FunctionCompiler(const FunctionSyntax& syntax, const String& file, FunctionCompiler* outer)
        : syntax(syntax), outer(outer) {
        code->name = syntax.name;
        code->file = file;
    }
    Ref<FunctionCode> compileFunction();
    Ref<FunctionCode> compileProgram();

  private:
    // Leaves the value of any node in a register that the node itself doesn't read.
    void evaluate(const Node* node, int target);
    // Jumps when the truth of the node is the wanted one, else goes on behind.
    void condition(const Node* node, bool wanted, Jumps& jumps);

    void nothing(int target) {
        if (target != NOWHERE) loadConstant(target, nullptr);
    }
    void move(int target, int from) {
        if (target != NOWHERE && target != from) emit(Op::Move, target, from);
    }

    // ---- operands ----

    static bool isRegister(const Node* node) {
        return node->kind == Syntax::Local && !node->variable->isShared;
    }
    int placeOf(const Variable* variable) const {
        if (variable->owner == &syntax) return variable->place;
        auto found = std::find(syntax.captured.begin(), syntax.captured.end(), variable);
        return firstCaptured + int(found - syntax.captured.begin());
    }
    void box(const Variable* variable) {
        if (variable->isShared) emit(Op::Box, variable->place);
    }
    // The register that holds the value: its own for a plain local.
    int operand(const Node* node) {
        if (isRegister(node)) return placeOf(node->variable);
        int place = reserve();
        evaluate(node, place);
        return place;
    }
    // The same for a value that is used after `later` has been evaluated, which may change the local.
    int operandBefore(const Node* node, const Node* later) {
        if (!later || !later->assignsLocal) return operand(node);
        int place = reserve();
        evaluate(node, place);
        return place;
    }
    void emitWithOperand(Op op, int a, int b, const Node* c, bool hasConstantTwin);

    // ---- functions.cpp ----

    void parameter(const Parameter& parameter, int place);
    void declareEarly(const Node* node);
    int closure(const Node* node);

    // ---- statements.cpp ----

    void block(const Node* node, int target);
    void evaluateStatement(const Node* node, int target);
    void declare(const Node* node, int target);
    void declareGlobal(const Node* node, int target);
    void import(const Node* node, int target);
    void returnValue(const Node* node);
    void throwValue(const Node* node);
    void tryCatch(const Node* node, int target);

    // ---- branches.cpp ----

    struct LoopJumps {
        Jumps breaks, continues;
    };
    void branch(const Node* node, int target);
    void whileLoop(const Node* node, int target);
    void doWhileLoop(const Node* node, int target);
    void forRange(const Node* node, int target);
    void forEach(const Node* node, int target);
    void walk(const Node* node, const Node* body, Op advance, int state, int target);
    void loopBody(const Node* node);
    void endLoop(int target);

    // ---- patterns.cpp ----

    void switchCase(const Node* node, int target);
    void reserveNames(const Node* pattern);
    void match(const Node* pattern, int subject, Jumps& fails);
    void take(const Node* pattern, int subject);
    void matchKnown(Name name, int subject, bool wanted, Jumps& outcome, Jumps& unknown);
    void matchList(const Node* pattern, int subject, Jumps& fails);
    void matchRecord(const Node* pattern, int subject, Jumps& fails);
    void matchEnum(const Node* pattern, int subject, Jumps& fails);

    // ---- assignments.cpp ----

    struct Place { // of a target, its object and index evaluated
        const Node* node;
        int object = 0, index = 0;
    };
    Place place(const Node* node, const Node* later);
    void load(const Place& place, int target);
    void store(const Place& place, int value, bool wantsResult);
    void assign(const Node* node, int target);
    void update(const Node* node, int target);
    void updateMissing(const Node* node, int target);
    void increment(const Node* node, int target);
    void extend(const Node* node, int target);

    // ---- expressions.cpp ----

    void expression(const Node* node, int target);
    void arithmetic(const SimpleOperator& found, const Node* node, int target);
    void unary(Op op, const Node* node, int target);
    void typed(Op op, const Node* node, int target);
    void coalesce(const Node* node, int target);
    void truth(const Node* node, int target);

    // ---- values.cpp ----

    int fieldOwner(const Node* node, const Node* later = nullptr);
    void field(const Node* node, int target);
    void index(const Node* node, int target);
    void qualifiedName(const Node* node, int target);
    void chain(const Node* node, int target);
    int callBase(int target);
    int arguments(const std::vector<Node*>& parts, size_t first);
    void call(const Node* node, int target);
    void construct(const Node* node, int target);
    void list(const Node* node, int target);
    void mapLiteral(const Node* node, int target);
    void entry(int map, const Node* key, const Node* value);
    void record(const Node* node, int target);
    void comprehension(const Node* node, int target);
    void yield(const Node* node);

    const FunctionSyntax& syntax;
    FunctionCompiler* outer;
    int firstCaptured = 0;      // register
    int collection = NOWHERE;   // of the comprehension in hand
    Jumps* chainEnds = nullptr; // where a?.b leads when a is null
    std::vector<LoopJumps> loops;
    std::map<const Node*, int> closures;
};

String dotted(const std::vector<Name>& names); // the path of a class

} // namespace hscript
