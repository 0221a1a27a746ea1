/*
 * Turns a script's syntax tree into code for a register machine, walking the tree node by node.
 * compile() starts a Compiler for the program, and a function met on the way gets a Compiler of
 * its own, linked to the one around it. evaluate() is the hub: it takes a node and the register
 * for its value, and the methods it calls come back to it for the parts. Conditions give jumps
 * instead of values, collected in lists and landed once their destination is reached. The
 * registers of variables are written into the tree itself, so a variable needs its place before it
 * is read.
 */
#include "hscript/compiler.h"

#include "hscript/code_writer.h"

#include <map>

namespace hscript {

static constexpr int NOWHERE = -1; // the value is not wanted

// One row ties the syntax of a binary operator to its instruction. Where hasConstantTwin is set,
// the enumerator right after op has to be the same operation with a constant as its last operand,
// because twin() finds it by adding one.
struct SimpleOperator {
    Syntax syntax;
    Op op;
    bool hasConstantTwin;
};
static constexpr SimpleOperator ARITHMETIC[] = {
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
// There is no row for NotEqual: condition() looks it up as Equal and turns the wanted outcome
// round.
static constexpr SimpleOperator COMPARISONS[] = {
    {Syntax::Equal, Op::IfEqual, true},
    {Syntax::Less, Op::IfLess, true},
    {Syntax::LessEqual, Op::IfLessOrEqual, true},
    {Syntax::Greater, Op::IfMore, true},
    {Syntax::GreaterEqual, Op::IfMoreOrEqual, true},
};
// The lookup doubles as a test: null means that the syntax is not in the table, and the callers
// then try other kinds.
template <size_t SIZE>
static const SimpleOperator* findOperator(const SimpleOperator (&table)[SIZE], Syntax syntax) {
    for (const SimpleOperator& each : table)
        if (each.syntax == syntax) return &each;
    return nullptr;
}

static Op twin(Op op) { return Op(int(op) + 1); }

// The parts a, b and C give "a.b.C"; a single name stays as it is.
static String dotted(const std::vector<Name>& names) {
    std::string path;
    for (Name name : names) path += (path.empty() ? "" : ".") + std::string(name.view());
    return path;
}

class Compiler : CodeWriter {
  public:
    Compiler(const FunctionSyntax& syntax, const String& file, Compiler* outer)
        : syntax(syntax), outer(outer) {
        code->name = syntax.name;
        code->file = file;
    }

    // Lays out the registers from the bottom: the parameters, one for each captured variable, then
    // the function itself if its body uses it. With two parameters and one captured variable these
    // are 0 and 1, then 2, then 3. The parameters have to be reserved first because the i-th one
    // is taken to be in register i.
    Ref<FunctionCode> compileFunction() {
        code->parameters = int(syntax.parameters.size());
        code->hasRest = syntax.hasRest;
        reserve(code->parameters);
        firstCaptured = reserve(int(syntax.captured.size()));
        // Notes where each captured variable stands in the function around this one, in the order
        // of syntax.captured, which placeOf() counts by as well. The variable needs its register
        // out there before this function is compiled.
        for (Variable* variable : syntax.captured) code->captured.push_back(outer->placeOf(variable));
        line = syntax.body->line;
        if (syntax.self && syntax.self->isUsed) {
            syntax.self->place = reserve();
            emit(Op::Self, syntax.self->place);
            box(syntax.self);
        }
        // Defaults are worked out in order, so that one can read the parameters before it.
        for (int i = 0; i < code->parameters; ++i) parameter(syntax.parameters[size_t(i)], i);
        evaluate(syntax.body, NOWHERE);
        // Reached when the body runs off its end without a return.
        emit(Op::ReturnNull);
        return code;
    }

    Ref<FunctionCode> compileProgram() {
        // Has to come before the body, so that statements further up can already call the
        // functions declared below them.
        for (const Node* statement : syntax.body->parts)
            if (statement->kind == Syntax::DeclareGlobal && statement->flag) declareEarly(statement);
        int result = reserve();
        evaluate(syntax.body, result);
        emit(Op::Return, result);
        return code;
    }

  private:
    // ---- operands ----

    int placeOf(const Variable* variable) const {
        // A variable of another function has to be in the captured list. The second one in it,
        // with firstCaptured at 2, stands in register 3.
        if (variable->owner == &syntax) return variable->place;
        auto found = std::find(syntax.captured.begin(), syntax.captured.end(), variable);
        return firstCaptured + int(found - syntax.captured.begin());
    }
    // A shared variable lives in a box, so that closures and the function around them see the same
    // value. The register must hold the plain value when this is called; afterwards it is read
    // with GetBox and written with SetBox.
    void box(const Variable* variable) {
        if (variable->isShared) emit(Op::Box, variable->place);
    }
    // A shared local doesn't count, as its register holds the box and not the value.
    static bool isRegister(const Node* node) {
        return node->kind == Syntax::Local && !node->variable->isShared;
    }

    // The register that holds the value: its own for a plain local.
    int operand(const Node* node) {
        // The caller may only read the register it gets here, since writing to it would change the
        // variable.
        if (isRegister(node)) return placeOf(node->variable);
        int place = reserve();
        evaluate(node, place);
        return place;
    }
    // The same for a value that is used after `later` has been evaluated, which may change the local.
    int operandBefore(const Node* node, const Node* later) {
        // In x + (x = 5) the left side has to be the old x. Its own register would already hold 5
        // when the addition runs, so the value is copied first.
        if (!later || !later->assignsLocal) return operand(node);
        int place = reserve();
        evaluate(node, place);
        return place;
    }
    // Evaluates c only now, so b has to be a register that c leaves alone; callers see to that
    // with operandBefore() or a fresh register. For x - 3 the twin of Subtract gets the index of
    // the constant 3 instead of a register. Without room for more constants, 3 is loaded into a
    // register like other values.
    void emitWithOperand(Op op, int a, int b, const Node* c, bool hasConstantTwin) {
        int where = line;
        if (hasConstantTwin && c->kind == Syntax::Constant && hasRoomForConstants()) {
            emit(twin(op), a, b, constant(c->value));
            return;
        }
        int place = operand(c);
        // Evaluating c may have moved the line on, but the instruction belongs to the operator.
        line = where;
        emit(op, a, b, place);
    }

    // ---- expressions and statements ----

    // Leaves the value of a node in a register that the node itself doesn't read.
    void evaluate(const Node* node, int target) {
        // Gives back the registers reserved while the node is worked out. What has to outlive it,
        // such as the target, is reserved by the caller beforehand.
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
        // These jumps are kept with the innermost loop and landed by endLoop() and loopBody(). The
        // target stays unwritten, because control doesn't go on from here.
        case Syntax::Break: loops.back().breaks.push_back(jump()); return;
        case Syntax::Continue: loops.back().continues.push_back(jump()); return;
        case Syntax::Return: return returnValue(node);
        case Syntax::Try: return tryCatch(node, target);
        case Syntax::Switch: return switchCase(node, target);
        case Syntax::Yield: return yield(node);
        case Syntax::Import: return import(node, target);
        case Syntax::Using: emit(Op::Using, constant(dotted(node->names))); return nothing(target);
        case Syntax::Throw: {
            int value = operand(node->parts[0]);
            line = node->line;
            emit(Op::Throw, value);
            return;
        }
        // The remaining kinds are computed even if their value is not wanted, since a call, for
        // one, can have effects. A spare register takes the value then.
        default: return expression(node, target == NOWHERE ? reserve() : target);
        }
    }

    // For nodes without a value of their own: they give null when one is asked for.
    void nothing(int target) {
        if (target != NOWHERE) loadConstant(target, nullptr);
    }
    // Emits nothing if the value is not wanted or already in place, so callers needn't check for
    // either.
    void move(int target, int from) {
        if (target != NOWHERE && target != from) emit(Op::Move, target, from);
    }

    void expression(const Node* node, int target) {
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
        case Syntax::Index: {
            int object = operandBefore(node->parts[0], node->parts[1]), index = operand(node->parts[1]);
            line = node->line;
            emit(Op::GetIndex, target, object, index);
            return;
        }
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

    void arithmetic(const SimpleOperator& found, const Node* node, int target) {
        // evaluate() comes here before it would swap NOWHERE for a spare register, so that is done
        // here.
        if (target == NOWHERE) target = reserve();
        int left = operandBefore(node->parts[0], node->parts[1]);
        line = node->line;
        emitWithOperand(found.op, target, left, node->parts[1], found.hasConstantTwin);
    }

    void unary(Op op, const Node* node, int target) {
        int value = operand(node->parts[0]);
        line = node->line;
        emit(op, target, value);
    }

    // Works in place: IsType replaces the value in the target with the answer, while CheckType is
    // only told the register and leaves the value as the result. A cast that names no type is
    // checked against "Dynamic".
    void typed(Op op, const Node* node, int target) {
        evaluate(node->parts[0], target);
        line = node->line;
        String type = node->names.empty() ? "Dynamic" : dotted(node->names);
        if (op == Op::IsType) emit(op, target, target, constant(type));
        else emit(op, target, 0, constant(type));
    }

    void coalesce(const Node* node, int target) {
        evaluate(node->parts[0], target);
        Jumps known;
        jumpIf(Op::IfNull, false, target, 0, known);
        evaluate(node->parts[1], target);
        landHere(known);
    }

    // Turns jumps into a value. When the condition doesn't hold, control falls through to the load
    // of false and skips the load of true; otherwise it jumps right to the latter.
    void truth(const Node* node, int target) {
        Jumps whenTrue;
        condition(node, true, whenTrue);
        loadConstant(target, false);
        int end = jump();
        landHere(whenTrue);
        loadConstant(target, true);
        land(end, here());
    }

    // Jumps when the truth of the node is the wanted one, else goes on behind.
    void condition(const Node* node, bool wanted, Jumps& jumps) {
        Temporaries temporaries(*this);
        // Decided here and now: while (true) asks for a jump on false and gets no instruction at
        // all.
        if (node->kind == Syntax::Constant) {
            if (node->value.toBool() == wanted) jumps.push_back(jump());
            return;
        }
        if (node->kind == Syntax::Not) return condition(node->parts[0], !wanted, jumps);
        if (node->kind == Syntax::BothTrue || node->kind == Syntax::EitherTrue) {
            bool decidesAlone = node->kind == Syntax::EitherTrue; // what one side has to be to decide
            // One side is enough for the wanted outcome, as with a && b wanted false: each side
            // jumps by itself, and the second is reached only if the first didn't.
            if (wanted == decidesAlone) {
                condition(node->parts[0], wanted, jumps);
                return condition(node->parts[1], wanted, jumps);
            }
            // Both sides are needed, as with a && b wanted true. A false a settles the matter, so
            // it jumps past the test of b to where control goes on; only b can then jump to the
            // wanted place.
            Jumps decided;
            condition(node->parts[0], !wanted, decided);
            condition(node->parts[1], wanted, jumps);
            return landHere(decided);
        }
        // a != b wanted true becomes IfEqual wanted false. A negated a < b likewise stays IfLess
        // with the outcome flipped rather than becoming >=, which could differ for values without
        // an order such as NaN.
        bool isInverse = node->kind == Syntax::NotEqual;
        if (const SimpleOperator* found = findOperator(COMPARISONS, isInverse ? Syntax::Equal : node->kind)) {
            int left = operandBefore(node->parts[0], node->parts[1]);
            line = node->line;
            emitWithOperand(found->op, wanted != isInverse, left, node->parts[1], found->hasConstantTwin);
            jumps.push_back(jump());
            return;
        }
        int value = operand(node);
        line = node->line;
        jumpIf(Op::IfTrue, wanted, value, 0, jumps);
    }

    // ---- members ----

    int fieldOwner(const Node* node, const Node* later = nullptr) {
        int object = operandBefore(node->parts[0], later);
        line = node->line;
        // A null object leaves for the end of the whole chain, not just of this access. So a
        // SafeField needs a Chain node around it, which sets chainEnds.
        if (node->kind == Syntax::SafeField) jumpIf(Op::IfNull, true, object, 0, *chainEnds);
        return object;
    }

    void field(const Node* node, int target) {
        int object = fieldOwner(node);
        const Node* owner = node->parts[0];
        // Holds only where the caught variable itself stands before the dot; a copy of it in
        // another local is read as an ordinary field.
        bool isErrorText =
            owner->kind == Syntax::Local && owner->variable->isCaught && node->name == Name("message");
        if (isErrorText) emit(Op::GetMessage, target, object);
        else emit(Op::GetField, target, object, member(node->name));
    }

    // Whether a.b.C starts at a variable or is one long path is settled when the code runs. If the
    // first name is known as a global, the fields are read one by one; if not, GetQualified gets
    // the whole path.
    void qualifiedName(const Node* node, int target) {
        int first = global(node->name);
        Jumps unknown;
        jumpIf(Op::IfKnown, false, first, 0, unknown);
        evaluate(node->parts[0], target);
        int end = jump();
        landHere(unknown);
        emit(Op::GetQualified, target, first, constant(node->value));
        land(end, here());
    }

    // For a?.b.c with a null, the jump skips both reads and null is loaded into the target. The
    // outer list is put back afterwards, so a chain within an argument of another chain ends at
    // its own end.
    void chain(const Node* node, int target) {
        Jumps ends, *outerEnds = std::exchange(chainEnds, &ends);
        evaluate(node->parts[0], target);
        chainEnds = outerEnds;
        int end = jump();
        landHere(ends);
        nothing(target);
        land(end, here());
    }

    // ---- calls ----

    // The function, or the object of a method, stands right below the arguments; the result takes its place.
    // At the top of the registers the result is at once where it belongs.
    int callBase(int target) { return target == next - 1 ? target : reserve(); }

    // Each argument takes the next register up: with the base in 5 they stand in 6, 7 and so on.
    // There are no gaps, because evaluate() gives back its own registers before the next one is
    // reserved.
    int arguments(const std::vector<Node*>& parts, size_t first) {
        for (size_t i = first; i < parts.size(); ++i) evaluate(parts[i], reserve());
        return int(parts.size() - first);
    }

    void call(const Node* node, int target) {
        const Node* callee = node->parts[0];
        int base = callBase(target);
        if (callee->kind == Syntax::Field || callee->kind == Syntax::SafeField) {
            // Copied even from a plain local, because the result will overwrite the base.
            evaluate(callee->parts[0], base);
            line = callee->line;
            // Tested before the arguments, so a null object leaves them unevaluated. chain() then
            // writes null to its own target, whatever the base holds.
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

    void construct(const Node* node, int target) {
        // Nothing is put into the base beforehand; it is only kept free below the arguments for
        // the new object.
        int base = callBase(target);
        int count = arguments(node->parts, 0);
        line = node->line;
        emit(Op::New, base, count, constant(dotted(node->names)));
        move(target, base);
    }

    int closure(const Node* node) {
        // A function of the script is met twice, once in declareEarly() and again at its
        // declaration. It is compiled the first time only, and both places refer to the same
        // index.
        auto known = closures.find(node);
        if (known != closures.end()) return known->second;
        code->functions.push_back(Compiler(*node->function, code->file, this).compileFunction());
        line = node->line;
        return closures[node] = added(code->functions);
    }

    void returnValue(const Node* node) {
        if (!node->parts[0]) {
            emit(Op::ReturnNull);
            return;
        }
        int value = operand(node->parts[0]);
        line = node->line;
        emit(Op::Return, value);
    }

    // ---- literals ----

    void list(const Node* node, int target) {
        // The target holds the list while the elements are still evaluated, so it can't be a local
        // they read: x = [x] would append the list to itself. The map and record literals below
        // have the same need, and assign() meets it with a fresh register.
        emit(Op::NewList, target);
        for (const Node* element : node->parts) {
            Temporaries temporaries(*this);
            emit(Op::Append, target, operand(element));
        }
    }

    void mapLiteral(const Node* node, int target) {
        emit(Op::NewMap, target);
        for (size_t i = 0; i < node->parts.size(); i += 2) entry(target, node->parts[i], node->parts[i + 1]);
    }
    // The key is evaluated before the value and kept from changes by it. Used by map literals and
    // by comprehensions that yield pairs.
    void entry(int map, const Node* key, const Node* value) {
        Temporaries temporaries(*this);
        int index = operandBefore(key, value);
        emit(Op::SetIndex, operand(value), map, index);
    }

    void record(const Node* node, int target) {
        emit(Op::NewRecord, target);
        for (size_t i = 0; i < node->parts.size(); ++i) {
            Temporaries temporaries(*this);
            emit(Op::SetField, operand(node->parts[i]), target, member(node->names[i]));
        }
    }

    void comprehension(const Node* node, int target) {
        emit(node->flag ? Op::NewMap : Op::NewList, target);
        // A comprehension within another yields into its own collection; the outer one takes over
        // again afterwards.
        int outerCollection = std::exchange(collection, target);
        evaluate(node->parts[0], NOWHERE);
        collection = outerCollection;
    }
    void yield(const Node* node) {
        if (node->parts.size() == 2) entry(collection, node->parts[0], node->parts[1]);
        else emit(Op::Append, collection, operand(node->parts[0]));
    }

    // ---- blocks and declarations ----

    void block(const Node* node, int target) {
        // Only the last statement gives the block its value. An empty block still has to fill the
        // target, which gets null.
        size_t count = node->parts.size();
        for (size_t i = 0; i < count; ++i)
            evaluateStatement(node->parts[i], i + 1 == count ? target : NOWHERE);
        if (count == 0) nothing(target);
    }

    // Locals stay in their registers until the block ends, see block().
    void evaluateStatement(const Node* node, int target) {
        // Done here and not in declare(), because evaluate() would give the register back as soon
        // as the declaration is through.
        if (node->kind == Syntax::Declare) node->variable->place = reserve();
        evaluate(node, target);
    }

    void declare(const Node* node, int target) {
        Variable* variable = node->variable;
        // Without an initial value the register must be cleared, as it can still hold a former
        // temporary or the value of the last round of a loop. The box comes after that, so it
        // starts with the right value.
        if (node->parts[0]) evaluate(node->parts[0], variable->place);
        else nothing(variable->place);
        box(variable);
        nothing(target);
    }

    void declareGlobal(const Node* node, int target) {
        int value = operand(node->parts[0]);
        line = node->line;
        emit(Op::SetGlobal, value, global(node->name));
        nothing(target);
    }

    // Functions of the script are known from its first line on, unless there is something else of that name.
    void declareEarly(const Node* node) {
        Temporaries temporaries(*this);
        emit(Op::SetMissing, operand(node->parts[0]), global(node->name));
    }

    void import(const Node* node, int target) {
        emit(Op::Import, constant(dotted(node->names)), global(node->name), node->flag);
        nothing(target);
    }

    // ---- assignments ----

    struct Place { // of a target, its object and index evaluated
        const Node* node;
        int object = 0, index = 0;
    };
    // Evaluates the object and index once, so that a[f()] += 1 calls f once for both the read and
    // the write. They are kept from changes by the value, which is evaluated later; the object is
    // also kept from changes by the index expression.
    Place place(const Node* node, const Node* later) {
        switch (node->kind) {
        case Syntax::Field:
        case Syntax::SafeField: return {node, fieldOwner(node, later)};
        case Syntax::Index: {
            int object = operandBefore(node->parts[0], later && later->assignsLocal ? later : node->parts[1]);
            return {node, object, operandBefore(node->parts[1], later)};
        }
        default: return {node};
        }
    }
    // Needs no null test for a?.b, since place() has already jumped away in that case.
    void load(const Place& place, int target) {
        const Node* node = place.node;
        line = node->line;
        if (node->kind == Syntax::Index) emit(Op::GetIndex, target, place.object, place.index);
        else if (node->kind == Syntax::Local || node->kind == Syntax::Global) expression(node, target);
        else emit(Op::GetField, target, place.object, member(node->name));
    }
    // With `wantsResult` the register gets what a setter gave.
    void store(const Place& place, int value, bool wantsResult) {
        const Node* node = place.node;
        line = node->line;
        switch (node->kind) {
        case Syntax::Index: emit(Op::SetIndex, value, place.object, place.index); return;
        case Syntax::Global: emit(Op::SetGlobal, value, global(node->name)); return;
        case Syntax::Local:
            if (node->variable->isShared) emit(Op::SetBox, placeOf(node->variable), value);
            else move(placeOf(node->variable), value);
            return;
        // AssignField may write to the value's register, so wantsResult is meant for a register
        // that belongs to no variable.
        default: emit(wantsResult ? Op::AssignField : Op::SetField, value, place.object, member(node->name));
        }
    }

    // Those whose last instruction alone writes the target, so that it can be a local which they read.
    static bool writesLast(const Node* node) {
        return findOperator(ARITHMETIC, node->kind) || node->kind == Syntax::Constant ||
               node->kind == Syntax::Field || node->kind == Syntax::Index || node->kind == Syntax::Negate;
    }

    void assign(const Node* node, int target) {
        const Node *to = node->parts[0], *value = node->parts[1];
        // Computes right into the local: x = x + 1 is a single addition on the register of x. x =
        // [x] can't go this way, because the target would be overwritten before x is read.
        if (isRegister(to) && writesLast(value)) {
            evaluate(value, placeOf(to->variable));
            return move(target, placeOf(to->variable));
        }
        Place where = place(to, value);
        bool wantsResult = target != NOWHERE;
        // A fresh register even if the value is a plain local. In y = o.f = x the result of the
        // setter lands in it, and without the copy it would change x.
        int result = wantsResult ? reserve() : NOWHERE;
        if (wantsResult) evaluate(value, result);
        else result = operand(value);
        store(where, result, wantsResult);
        move(target, result);
    }

    void update(const Node* node, int target) {
        const SimpleOperator& found = *findOperator(ARITHMETIC, node->operation);
        const Node *to = node->parts[0], *value = node->parts[1];
        // x -= 3 becomes one instruction on the register of x. For x += (x = 3) this would add to
        // the new x, so the old one is first loaded into a register of its own below.
        if (isRegister(to) && !value->assignsLocal) {
            int variable = placeOf(to->variable);
            emitWithOperand(found.op, variable, variable, value, found.hasConstantTwin);
            return move(target, variable);
        }
        Place where = place(to, value);
        int result = reserve();
        load(where, result);
        line = node->line;
        emitWithOperand(found.op, result, result, value, found.hasConstantTwin);
        store(where, result, target != NOWHERE);
        move(target, result);
    }

    // The value is evaluated and stored only if the old one is null. Either way the result
    // register ends up with what the target is left holding or the setter gave.
    void updateMissing(const Node* node, int target) {
        Place where = place(node->parts[0], node->parts[1]);
        int result = reserve();
        load(where, result);
        Jumps known;
        jumpIf(Op::IfNull, false, result, 0, known);
        evaluate(node->parts[1], result);
        store(where, result, target != NOWHERE);
        landHere(known);
        move(target, result);
    }

    void increment(const Node* node, int target) {
        const Node* to = node->parts[0];
        int amount = constant(node->parts[1]->value);
        // With x at 5 and the flag set, as in x++, the target gets 5 before the addition makes x
        // 6. Without the flag the addition comes first and the target gets 6.
        if (isRegister(to)) {
            int variable = placeOf(to->variable);
            if (node->flag) move(target, variable);
            emit(Op::AddConstant, variable, variable, amount);
            if (!node->flag) move(target, variable);
            return;
        }
        Place where = place(to, nullptr);
        int result = reserve(), changed = reserve();
        load(where, result);
        line = node->line;
        emit(Op::AddConstant, changed, result, amount);
        // The old value is the result when the flag is set, so what a setter gave is of no use
        // then.
        store(where, changed, !node->flag && target != NOWHERE);
        move(target, node->flag ? result : changed);
    }

    // All operands first, then one addition after the other on the target itself. So a text that is built up
    // in a loop has one holder and grows in place.
    void extend(const Node* node, int target) {
        const Node* to = node->parts[0];
        Place where{to};
        bool mayChange = std::any_of(node->parts.begin() + 1, node->parts.end(),
                                     [](auto part) { return part->assignsLocal; });
        // The sum is built in the local's own register unless an operand assigns a local; then it
        // is built in a spare one and moved over at the end, so that the old value counts.
        int value = isRegister(to) && !mayChange ? placeOf(to->variable) : reserve();
        bool isItself = isRegister(to) && value == placeOf(to->variable);
        if (!isItself) load(where, value);
        std::vector<int> operands;
        for (size_t i = 1; i < node->parts.size(); ++i) {
            int place = operand(node->parts[i]);
            // In s + a + s the first addition would change the last operand: with "x" and "y" the
            // result would be "xyxy" instead of "xyx". A single addition reads both sides before
            // it writes, so it needs no copy.
            if (place == value && node->parts.size() > 2) move(place = reserve(), value); // before it changes
            operands.push_back(place);
        }
        line = node->line;
        // The target has to be a local or a global: whatever is not a local is taken for a global
        // here.
        for (int operand : operands) {
            if (isRegister(to)) emit(Op::Add, value, value, operand);
            else if (to->kind == Syntax::Local) emit(Op::ExtendBox, value, placeOf(to->variable), operand);
            else emit(Op::ExtendGlobal, value, global(to->name), operand);
        }
        // Emits nothing when the additions already ran on the local's own register.
        if (isRegister(to)) move(placeOf(to->variable), value);
        move(target, value);
    }

    // ---- branches and loops ----

    void branch(const Node* node, int target) {
        Jumps otherwise;
        condition(node->parts[0], false, otherwise);
        evaluate(node->parts[1], target);
        // With no other branch and no value wanted, there is nothing to jump over.
        if (!node->parts[2] && target == NOWHERE) return landHere(otherwise);
        int end = jump();
        landHere(otherwise);
        if (node->parts[2]) evaluate(node->parts[2], target);
        else nothing(target);
        land(end, here());
    }

    struct LoopJumps {
        Jumps breaks, continues;
    };
    // Leaves the entry on the stack, because the breaks can only be landed behind the loop. A call
    // of endLoop() has to follow.
    void loopBody(const Node* node) { // up to where `continue` leads
        loops.emplace_back();
        evaluate(node, NOWHERE);
        landHere(loops.back().continues);
    }
    // Breaks and the regular end meet here, so a loop gives null however it ends.
    void endLoop(int target) {
        landHere(loops.back().breaks);
        loops.pop_back();
        nothing(target);
    }

    void whileLoop(const Node* node, int target) {
        int start = here();
        Jumps end;
        condition(node->parts[0], false, end);
        // A continue lands right before the jump back, which leads to the condition again.
        loopBody(node->parts[1]);
        jumpBack(start);
        landHere(end);
        endLoop(target);
    }

    void doWhileLoop(const Node* node, int target) {
        int start = here();
        // A continue lands at the condition, which is thus still tested before the next round.
        loopBody(node->parts[0]);
        Jumps end;
        condition(node->parts[1], false, end);
        jumpBack(start);
        landHere(end);
        endLoop(target);
    }

    void forRange(const Node* node, int target) {
        // Three registers in a row: the two bounds and the loop variable. The instructions are
        // told only the first and rely on this order.
        int state = reserve(3);
        evaluate(node->parts[0], state);
        evaluate(node->parts[1], state + 1);
        node->variable->place = state + 2;
        line = node->line;
        emit(Op::StartRange, state);
        walk(node, node->parts[2], Op::NextRange, state, target);
    }

    void forEach(const Node* node, int target) {
        // The collection comes first, and the variables start at the third register. The one
        // between is not written here but left to the instructions. A fourth is added for the
        // second variable of a pair.
        int state = reserve(node->second ? 4 : 3);
        evaluate(node->parts[0], state);
        node->variable->place = state + 2;
        if (node->second) node->second->place = state + 3;
        line = node->line;
        emit(node->second ? Op::StartPairs : Op::StartWalk, state);
        walk(node, node->parts[1], node->second ? Op::NextPair : Op::NextElement, state, target);
    }

    // The advance instruction stands behind the body and jumps back to its start while there is
    // another element. The first jump goes straight to it, so the body doesn't run at all for an
    // empty range or collection.
    void walk(const Node* node, const Node* body, Op advance, int state, int target) {
        int first = jump(), start = here();
        // Runs at the start of each round on the value just put into the register, so closures
        // made in different rounds keep their own variable.
        box(node->variable);
        if (node->second) box(node->second);
        loopBody(body);
        line = node->line;
        land(first, here());
        land(emitWide(advance, state, 0), start);
        endLoop(target);
    }

    // ---- errors ----

    void tryCatch(const Node* node, int target) {
        int from = here();
        evaluate(node->parts[0], target);
        // The range ends before the handlers, so an error thrown in one of them is not caught by
        // its neighbours.
        int to = here();
        Jumps ends = {jump()};
        for (size_t i = 1; i < node->parts.size(); ++i) {
            Temporaries temporaries(*this);
            const Node* handler = node->parts[i];
            handler->variable->place = reserve();
            String type = handler->names.empty() ? String() : dotted(handler->names);
            // Entered after the body is compiled, so the handlers of a try inside the body stand
            // before these. The place noted is where the error is expected, still unboxed.
            code->handlers.push_back({from, to, here(), handler->variable->place, type});
            line = handler->line;
            box(handler->variable);
            evaluate(handler->parts[0], target);
            ends.push_back(jump());
        }
        landHere(ends);
    }

    // ---- switch ----

    void switchCase(const Node* node, int target) {
        // A register of its own, so assignments in guards and bodies don't change what later cases
        // are matched against.
        int subject = reserve();
        evaluate(node->parts[0], subject);
        Jumps ends;
        const Node* otherwise = nullptr;
        for (size_t i = 1; i < node->parts.size(); ++i) {
            const Node* each = node->parts[i];
            // A case without a pattern is the default. It is put off until the others have failed,
            // wherever it is written.
            if (!each->parts[0]) {
                otherwise = each->parts[2];
                continue;
            }
            Temporaries temporaries(*this);
            Jumps fails;
            // Must happen outside match(), which gives back its registers at the end, while the
            // guard and the body still need the names.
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

    void reserveNames(const Node* pattern) { // they live as long as the case
        // The part of Same and the first part of Extract are expressions, not patterns, so the
        // variables in them are not names to reserve.
        bool isExpression = pattern->kind == Syntax::Same;
        // A variable met again, such as one in both sides of an AnyOf, keeps its first register,
        // so the body finds it in one place whichever side fits.
        if (pattern->variable && pattern->variable->place < 0) pattern->variable->place = reserve();
        for (const Node* part : pattern->parts)
            if (!isExpression && !(pattern->kind == Syntax::Extract && part == pattern->parts[0]))
                reserveNames(part);
    }

    void take(const Node* pattern, int subject) {
        emit(Op::Move, pattern->variable->place, subject);
        box(pattern->variable);
    }

    void match(const Node* pattern, int subject, Jumps& fails) {
        Temporaries temporaries(*this);
        line = pattern->line;
        switch (pattern->kind) {
        case Syntax::Anything: return;
        case Syntax::Capture: return take(pattern, subject);
        case Syntax::Same:
            emitWithOperand(Op::IfEqual, false, subject, pattern->parts[0], true);
            fails.push_back(jump());
            return;
        // If a global of that name exists, the subject has to equal it; if not, the name takes any
        // subject. Both ways meet at the capture, so the name holds the subject even after a
        // comparison.
        case Syntax::NameOrCapture: {
            Jumps unknown;
            matchKnown(pattern->name, subject, false, fails, unknown);
            landHere(unknown);
            return take(pattern, subject);
        }
        case Syntax::ListOf: return matchList(pattern, subject, fails);
        case Syntax::RecordWith: return matchRecord(pattern, subject, fails);
        case Syntax::EnumValue: return matchEnum(pattern, subject, fails);
        case Syntax::Extract: {
            // The subject is put into the variable first because the expression reads it from
            // there; its result is what the inner pattern is matched against.
            take(pattern, subject);
            int value = operand(pattern->parts[0]);
            return match(pattern->parts[1], value, fails);
        }
        case Syntax::AnyOf: {
            // A failure on the left leads to the right side, and only a failure there fails the
            // whole pattern. A fit on the left skips the right side.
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

    // Jumps to `outcome` when the global has the value (or has not), to `unknown` when there is none.
    void matchKnown(Name name, int subject, bool wanted, Jumps& outcome, Jumps& unknown) {
        // Goes on behind if neither jump is taken, that is, if the global exists but the
        // comparison came out the other way.
        int site = global(name), value = reserve();
        jumpIf(Op::IfKnown, false, site, 0, unknown);
        emit(Op::GetGlobal, value, site);
        jumpIf(Op::IfEqual, wanted, subject, value, outcome);
    }

    void matchList(const Node* pattern, int subject, Jumps& fails) {
        // The number of elements is tested along with the type, before elements 0 up to that
        // number less one are read.
        jumpIf(Op::IfList, false, subject, int(pattern->parts.size()), fails);
        for (size_t i = 0; i < pattern->parts.size(); ++i) {
            Temporaries temporaries(*this);
            int index = reserve(), element = reserve();
            loadConstant(index, int(i));
            emit(Op::GetIndex, element, subject, index);
            match(pattern->parts[i], element, fails);
        }
    }

    void matchRecord(const Node* pattern, int subject, Jumps& fails) {
        // Tested first because fields are read next. Fields of the subject that the pattern
        // doesn't name are not looked at.
        jumpIf(Op::IfNull, true, subject, 0, fails);
        for (size_t i = 0; i < pattern->parts.size(); ++i) {
            Temporaries temporaries(*this);
            int value = reserve();
            emit(Op::GetField, value, subject, member(pattern->names[i]));
            match(pattern->parts[i], value, fails);
        }
    }

    void matchEnum(const Node* pattern, int subject, Jumps& fails) { // Duo(true), or just LEFT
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
        // A bare name fits an enum value of that name or, failing that, a subject equal to the
        // global so called. An unknown global fails by its own jump, an unequal one by the jump
        // behind.
        Jumps fits;
        jumpIf(Op::IfEnum, true, subject, name, fits);
        matchKnown(pattern->name, subject, true, fits, fails);
        fails.push_back(jump());
        landHere(fits);
    }

    void parameter(const Parameter& parameter, int place) {
        parameter.variable->place = place;
        // A null argument counts as not given, so the default replaces it too. The box has to wait
        // until the final value is in the register.
        if (parameter.initial) {
            Jumps given;
            jumpIf(Op::IfNull, false, place, 0, given);
            evaluate(parameter.initial, place);
            landHere(given);
        }
        box(parameter.variable);
    }

    const FunctionSyntax& syntax;
    // Null for the program; read only to find the places of captured variables.
    Compiler* outer;
    int firstCaptured = 0;      // register
    int collection = NOWHERE;   // of the comprehension in hand
    Jumps* chainEnds = nullptr; // where a?.b leads when a is null
    // The innermost loop is last; break and continue need at least one entry.
    std::vector<LoopJumps> loops;
    // Index in code->functions by node.
    std::map<const Node*, int> closures;
};

// Takes a tree for one compilation: the registers stay noted in its variables, and reserveNames()
// keeps those that are already set.
Ref<FunctionCode> compile(const Tree& tree, const String& file) {
    return Compiler(*tree.program, file, nullptr).compileProgram();
}

} // namespace hscript
