/*
 * Runs compiled functions on one stack of registers that all contexts share. A call from outside
 * goes through ScriptFunction::call(), which lays function and arguments on the stack, enters a
 * frame and lets run() drive execute(). Calls between functions of the same context and rights
 * only push another frame and stay in the same loop; others go through native calls. Errors are
 * C++ exceptions: run() catches them, findHandler() drops frames until one has a handler, and
 * execute() starts again there. This works only if a frame's `next` is up to date whenever
 * something can fail.
 */
#include "hscript/machine.h"

#include "hscript/members.h"
#include "hscript/names.h"
#include "hscript/operators.h"
#include "hscript/walk.h"
#include "runtime/script_call.h"

#include <cstdlib>
#include <typeinfo>

namespace hscript {

// ---- the stack ----

struct Frame { // of a running function, which lies in the register below its first
    FunctionCode* code;
    Value* registers;
    // Points behind the instruction being executed, so that one is at `next - 1`.
    const Instruction* next;

    ScriptFunction& function() const { return *static_cast<ScriptFunction*>(registers[-1].rawBody()); }
};

// The deepest nesting is 50000 functions; the frame array has one more because its first frame
// stays empty.
static constexpr int REGISTERS = 1 << 20, DEEPEST = 50000;

// Memory that nobody touches costs nothing, so the stack has its full size from the start and never moves.
struct Stack {
    // All bits zero is a null value.
    Value* registers = static_cast<Value*>(std::calloc(REGISTERS, sizeof(Value)));
    Frame* frames = static_cast<Frame*>(std::calloc(DEEPEST + 1, sizeof(Frame)));
    Frame* top = frames; // of the innermost function; the first frame stays empty
    const Frame* const lastFrame = frames + DEEPEST;
    const Value* const end = registers + REGISTERS;

    // An outside call starts behind all registers of the innermost function, because nothing here
    // tells which of them are in use.
    Value* firstFree() { return top == frames ? registers : top->registers + top->code->registers; }
};
static Stack stack;

[[gnu::noinline]] static void release(Value& value) { value = nullptr; }
static void clear(Value& value) {
    // Relies on the order of Value::Kind: a kind whose body has to be released must not come
    // before String.
    if (value.kind() >= Value::Kind::String)
        release(value); // others may lie there until they are overwritten
}

static int lineOf(const Frame& frame) {
    const FunctionCode& code = *frame.code;
    // `next` is one too far, hence the 1. A function that has just been entered would give -1,
    // which becomes its first instruction.
    return code.lines[size_t(std::max<ptrdiff_t>(frame.next - code.instructions.data() - 1, 0))];
}

Position runningPosition(const Context* context) {
    // From the innermost function outwards. Without a context any function will do, else the first
    // one that belongs to it.
    for (const Frame* frame = stack.top; frame > stack.frames; --frame)
        if (!context || frame->function().context == context) return {frame->code->file, lineOf(*frame)};
    return {};
}

// ---- calls ----

static void packRest(const FunctionCode& code, Value* arguments, int count) {
    Array<> rest;
    // With 2 parameters and 4 arguments, the arguments 1 to 3 go into the array, which then takes
    // place 1. With a single argument the loop doesn't run and the array is empty.
    for (int i = code.parameters - 1; i < count; ++i) rest.push(arguments[i]);
    arguments[code.parameters - 1] = rest;
}

// What a function finds in its first registers, where it isn't simply as many arguments as it has parameters.
[[gnu::noinline]] static void complete(const ScriptFunction& function, Value* arguments, int count) {
    const FunctionCode& code = *function.code;
    // Registers may still hold plain values of earlier calls, so missing arguments have to be set
    // to null.
    for (int i = count; i < code.parameters; ++i) arguments[i] = nullptr;
    // Must come before the captured values. With 2 parameters the first of those goes to place 2,
    // where the third argument still waits to be packed.
    if (code.hasRest) packRest(code, arguments, count);
    for (size_t i = 0; i < function.captured.size(); ++i)
        arguments[size_t(code.parameters) + i] = function.captured[i];
}

// The arguments lie where the function's registers begin.
[[gnu::always_inline]] static void enter(ScriptFunction* function, Value* arguments, int count) {
    FunctionCode* const code = function->code.get();
    // Checked before anything is written or pushed, so the error is raised with the caller still
    // on top, and its position and handlers count.
    if (stack.top == stack.lastFrame || arguments + code->registers >= stack.end) [[unlikely]]
        raise("Stack overflow");
    // Most of the work is skipped when the arguments already lie exactly as the function expects
    // them.
    if (count != code->parameters || code->hasRest || !function->captured.empty())
        complete(*function, arguments, count);
    *++stack.top = {code, arguments, code->instructions.data()};
}

// The result, a register or null, takes the place of the function, which may be its end.
[[gnu::always_inline]] static void leave(Value* result = nullptr) {
    // Copied and popped first, as releasing values below may destroy objects.
    const Frame frame = *stack.top--;
    // Worked out now, because the next line can free the function and its code with it. That line
    // also has to come before the clearing, since the result is one of the registers that get
    // cleared.
    Value* const end = frame.registers + frame.code->registers;
    frame.registers[-1] = result ? std::move(*result) : Value();
    for (Value* each = frame.registers; each < end; ++each) clear(*each);
}

// The function in a value when it can run right here: it comes from the running script and has its rights.
static ScriptFunction* ownFunction(const Value& value, const ScriptFunction& running) {
    if (!value.isFunction()) return nullptr;
    const Counted& body = *value.rawBody();
    // The exact class is compared, so any other kind of function body is called from outside like
    // a native one.
    if (&typeid(body) != &typeid(ScriptFunction)) return nullptr;
    ScriptFunction* function = static_cast<ScriptFunction*>(value.rawBody());
    // execute() fetches the variables once and the rights are set once per outside call, so a
    // function that differs in either can't join the running loop.
    return function->context == running.context && function->rights == running.rights ? function : nullptr;
}

// Goes on in the function that catches the error, if there is one above the frame `entry`.
static bool findHandler(const Frame* entry, const Value& error) {
    // leave() gives null to the register below each frame that is dropped. At `entry` the search
    // ends, and the error goes on to whoever made the outside call.
    for (; stack.top > entry; leave()) {
        Frame& frame = *stack.top;
        const FunctionCode& code = *frame.code;
        Context& context = *frame.function().context;
        // The instruction that failed or, in a calling function, the call. For a handler from 3 to
        // 7, an error at 6 has `next` at 7 and index 6, which is inside; the jump at 7 is not.
        int index = int(frame.next - code.instructions.data()) - 1;
        for (const Handler& handler : code.handlers) {
            if (index < handler.from || index >= handler.to) continue;
            if (!isCaughtAs(context, error, handler.type)) continue;
            context.failure = {};
            frame.registers[handler.place] = error;
            frame.next = code.instructions.data() + handler.target;
            return true;
        }
        // Only the innermost place is kept; the callers that are dropped after it find the line
        // already set.
        if (context.failure.line == 0) context.failure = {code.file, lineOf(frame)};
    }
    return false;
}

static void execute(const Frame* entry);

static void run(const Frame* entry) {
    // An exception ends execute() but not the script's frames, which lie in `stack`. So after
    // findHandler() has pointed a frame at its handler, the loop can simply be started again.
    // Without a handler the same exception goes on.
    for (;;) {
        try {
            return execute(entry);
        } catch (const Error& error) {
            if (!findHandler(entry, error.value)) throw;
        } catch (const std::exception& error) {
            if (!findHandler(entry, error.what())) throw;
        }
    }
}

struct OutsideCall {
    explicit OutsideCall(ScriptFunction& function) : rights(function.rights), running(*function.context) {
        function.context->failure = {};
    }
    ScriptCall nesting;
    ScriptRights rights;
    Context::Running running;
};

struct StackPart { // for a call from outside: the function, then its arguments
    StackPart(ScriptFunction& function, const Value* arguments, int count)
        : place(stack.firstFree()), count(count) {
        // Nothing has been written yet, so failing here leaves nothing to clean up.
        if (place + count + 1 >= stack.end) raise("Stack overflow");
        place[0] = Function::of(&function);
        for (int i = 0; i < count; ++i) place[i + 1] = arguments[i];
    }
    // Frames are left here only when something other than the errors that run() looks at has
    // passed through it.
    ~StackPart() {
        while (stack.top > top) leave();
        for (int i = 0; i <= count; ++i) clear(place[i]);
    }
    Value* place;
    int count;
    const Frame* top = stack.top;
};

Value ScriptFunction::call(const Value* arguments, int count) {
    // True when the game itself calls and no script is on the way. Only then does the era matter:
    // a function from before `awakeSince` does nothing, while one called by a running script still
    // works.
    const bool isLeftToGame = !context->running && !ScriptCall::isRunning();
    if (context->isOver() || (isLeftToGame && context->era < ScriptCall::awakeSince)) return {};
    // The script may drop the last other reference to this function while it runs, and the context
    // is still needed after that.
    Ref<ScriptFunction> held = this;
    // With a call already running in this context, its caller gets the error. onError is for the
    // outermost call only.
    if (context->running || !context->onError) return callAttended(arguments, count);
    try {
        return callAttended(arguments, count);
    } catch (const Error& error) {
        // The handler's own result is dropped; the caller gets null.
        return context->onError(error.value), Value();
    } catch (const std::exception& error) {
        return context->onError(error.what()), Value();
    }
}

Value ScriptFunction::callAttended(const Value* arguments, int count) {
    // Declared before the stack part so that it is destroyed after it: the registers are cleared
    // while the rights still apply, and before the context may end.
    OutsideCall call(*this);
    StackPart part(*this, arguments, count);
    enter(this, part.place + 1, count);
    // The frame below the one just entered is the entry, so run() returns as soon as this function
    // has left.
    run(stack.top - 1);
    // leave() has put the result where the function was.
    return std::move(part.place[0]);
}

// ---- names ----

static Table& variablesOf(const Frame& frame) { return frame.function().context->variables.getBody()->table; }

[[gnu::noinline]] static const Value& getOutside(GlobalSite& site) {
    // Found once, a name is not searched again. A failed search leaves null, so the next use tries
    // anew.
    if (site.outside.isNull()) site.outside = findOutside(site.name);
    if (site.outside.isNull()) raise("Unknown variable: "_s + site.name.text());
    return site.outside;
}

// `held` is what `place` had before the operand was evaluated. When that is a text and still there, `held`
// lets go, so that the text has one holder and can grow where it is.
static void extendPlace(Value& place, Value& held, const Value& more) {
    if (held.isText() && place.isText() && place.rawBody() == held.rawBody()) {
        held = nullptr;
        extend(place, more);
        held = place;
    } else {
        // The old value counts, even if the operand has changed the place. With x = 1 and `x +=
        // f()`, where f sets x to 5 and returns 2, `held` is 1 and x becomes 3.
        held = add(held, more);
        place = held;
    }
}

// ---- instructions ----

static bool areInts(const Value& a, const Value& b) {
    return a.kind() == Value::Kind::Int && b.kind() == Value::Kind::Int;
}
static bool areNumbers(const Value& a, const Value& b) { return a.isNumber() && b.isNumber(); }
// Right after that look.
static double rawNumber(const Value& value) {
    return value.kind() == Value::Kind::Int ? value.rawInt() : value.rawFloat();
}

// Writes a number, mostly over another one.
static void put(Value& place, auto number) {
    // `number` is a copy, so the place may be one of the operands it was computed from. After
    // clear() no body is left there, and the new value can be built right over the old one.
    clear(place);
    new (&place) Value(number);
}

static Value newClosure(const Frame& frame, int index) {
    auto made = make<ScriptFunction>(frame.code->functions[size_t(index)], frame.function().context);
    // The registers are copied in the order in which complete() lays them behind the parameters.
    // Where one holds a box, both functions share that box and see each other's changes.
    for (int place : made->code->captured) made->captured.push_back(frame.registers[place]);
    return Function::of(made.get());
}

// All instructions without a fast path of their own. They stand apart because the loop below is fast only as
// long as the processor's registers suffice for what it needs.
[[gnu::noinline]] static void perform(Frame& frame, const Instruction i) {
    Value* r = frame.registers;
    FunctionCode& code = *frame.code;
    Context& context = *frame.function().context;
    const Value* constants = code.constants.data();
    switch (i.op) {
    case Op::SetMissing:
        // A variable that exists already keeps its value.
        if (!code.globals[i.b].find(variablesOf(frame))) code.globals[i.b].set(variablesOf(frame), r[i.a]);
        break;
    case Op::GetQualified: {
        GlobalSite& site = code.globals[i.b];
        // If there is no such type, getOutside() tries the site's own name and raises an error
        // when that fails too.
        if (site.outside.isNull()) site.outside = findType(constants[i.c].to<String>());
        r[i.a] = getOutside(site);
        break;
    }

    // A box lies in its register like a function, and only the instructions for boxes look at it.
    case Op::Box: r[i.a] = Value(Value::Kind::Function, make<Box>(context, std::move(r[i.a])).get()); break;
    // r[a] is the value from before the operand was evaluated, r[b] the box and r[c] the operand.
    case Op::ExtendBox: extendPlace(static_cast<Box*>(r[i.b].rawBody())->value, r[i.a], r[i.c]); break;
    case Op::Self: r[i.a] = r[-1]; break;
    case Op::Closure: r[i.a] = newClosure(frame, i.b); break;

    case Op::GetMessage: r[i.a] = errorText(r[i.b]); break;
    // Unlike SetField in the loop below, it keeps what setMember() gives, as the value of the
    // assignment.
    case Op::AssignField: r[i.a] = setMember(r[i.b], code.members[i.c], r[i.a]); break;

    case Op::NewList: r[i.a] = Array<>(); break;
    case Op::NewMap: r[i.a] = Map<Value, Value>(); break;
    case Op::NewRecord: r[i.a] = Record(); break;
    // The kind is not looked at: the compiler emits this only for a list it has made itself.
    case Op::Append: static_cast<ArrayBody*>(r[i.a].rawBody())->push(r[i.b]); break;
    case Op::New: r[i.a] = construct(context, constants[i.c].to<String>(), r + i.a + 1, i.b); break;
    case Op::Throw: raise(r[i.a]);

    case Op::And: r[i.a] = r[i.b].toInt() & r[i.c].toInt(); break;
    case Op::Or: r[i.a] = r[i.b].toInt() | r[i.c].toInt(); break;
    case Op::Xor: r[i.a] = r[i.b].toInt() ^ r[i.c].toInt(); break;
    // Only the low five bits of the distance count, so 1 << 33 is 1 << 1, which is 2.
    case Op::ShiftLeft: r[i.a] = int(unsigned(r[i.b].toInt()) << (r[i.c].toInt() & 31)); break;
    case Op::ShiftRight: r[i.a] = r[i.b].toInt() >> (r[i.c].toInt() & 31); break;
    // Shifts in zeros whatever the sign: -1 >>> 28 is 15, while -1 >> 28 stays -1.
    case Op::ShiftRightUnsigned: r[i.a] = int(unsigned(r[i.b].toInt()) >> (r[i.c].toInt() & 31)); break;
    case Op::Negate: r[i.a] = negate(r[i.b]); break;
    case Op::Complement: r[i.a] = ~r[i.b].toInt(); break;
    // Reads the body without a look at its kind, so the register must be known to hold an enum
    // value with that parameter.
    case Op::EnumParameter: r[i.a] = static_cast<EnumValueBody*>(r[i.b].rawBody())->parameters[i.c]; break;

    case Op::StartRange:
        // NextRange reads both bounds as raw whole numbers, so they are converted once here.
        r[i.a] = r[i.a].toInt();
        r[i.a + 1] = r[i.a + 1].toInt();
        break;
    // r[a] now holds what is walked through and r[a + 1] the position, which NextElement moves on.
    case Op::StartWalk: r[i.a] = elementsOf(r[i.a]), r[i.a + 1] = 0; break;
    case Op::StartPairs: r[i.a] = pairsOf(r[i.a]), r[i.a + 1] = 0; break;

    case Op::IsType: r[i.a] = isOfType(context, r[i.b], constants[i.c].to<String>()); break;
    case Op::CheckType:
        // Null passes for every type.
        if (!r[i.a].isNull() && !isOfType(context, r[i.a], constants[i.c].to<String>()))
            raise("Class cast error");
        break;
    case Op::Import: import(context, constants[i.a].to<String>(), code.globals[i.b].name, i.c); break;
    case Op::Using: extendWith(context, constants[i.a].to<String>()); break;
    default: break;
    }
}

// The conditions without a fast path.
[[gnu::noinline]] static bool holds(Frame& frame, const Instruction i) {
    // For IfKnown, `b` is the number of a global and not a register; then this reference is not
    // read.
    const Value& tested = frame.registers[i.b];
    FunctionCode& code = *frame.code;
    switch (i.op) {
    case Op::IfKnown: return code.globals[i.b].find(variablesOf(frame));
    case Op::IfList:
        // The length has to match exactly, not just suffice.
        return tested.kind() == Value::Kind::Array &&
               static_cast<ArrayBody*>(tested.rawBody())->size() == i.c;
    case Op::IfEnum: return isEnumValue(tested, code.constants[i.c].to<String>());
    default: return tested.toBool();
    }
}

// Puts the function to call in place of the record or function that `i` names, and says whether it can run
// here. All others have been called when this returns.
[[gnu::noinline]] static ScriptFunction* callOther(Frame& frame, const Instruction i) {
    Value* place = frame.registers + i.a;
    Context& context = *frame.function().context;
    // For anything but a record the method is found and called in one go, and the result replaces
    // the object.
    if (i.op == Op::CallMember && place->kind() != Value::Kind::Record) {
        *place = callMember(context, *place, frame.code->members[i.c], place + 1, i.b);
    } else {
        if (i.op == Op::CallMember) {
            // In a record the function is an ordinary field. It takes the place of the record, so
            // that from here on the call looks like Op::Call.
            FieldSite& site = frame.code->members[i.c];
            *place = getMember(*place, site); // a plain value
            if (place->isNull()) raise("There is no function "_s + site.name.text() + " in the record");
        }
        if (ScriptFunction* function = ownFunction(*place, frame.function())) return function;
        *place = callNative(*place, place + 1, i.b);
    }
    context.failure.line = 0; // what a script failed at during the call has been dealt with
    return nullptr;
}

// Runs the innermost function until the one above the frame `entry` has returned. All of them share one context.
[[gnu::noinline]] static void execute(const Frame* entry) {
    // Fetched once for the whole run, which is right because ownFunction() admits only functions
    // of the same context.
    Table& variables = variablesOf(*stack.top);
    Frame* frame;
    Value* r; // registers
    const Value* constants;
    // Written into the frame before anything that can fail or that asks for the position.
    const Instruction* next;
// The loop works on copies of the frame's data. They have to be loaded again after each enter()
// and leave(), as another function is on top then.
#define RESUME()                                                                                             \
    (frame = stack.top, r = frame->registers, constants = frame->code->constants.data(), next = frame->next)
// Stands in calls and in the instructions that go round loops, which a script that runs on and on
// must pass. `next` is written to the frame before each use.
#define CHECK_STOP() ScriptCall::attend()

// The second operand is a register, or a constant in the twin of the operator.
#define WITH_TWIN(NAME, ...)                                                                                 \
    case Op::NAME: {                                                                                         \
        const Value &left = r[i.b], &right = r[i.c];                                                         \
        __VA_ARGS__                                                                                          \
        break;                                                                                               \
    }                                                                                                        \
    case Op::NAME##Constant: {                                                                               \
        const Value &left = r[i.b], &right = constants[i.c];                                                 \
        __VA_ARGS__                                                                                          \
        break;                                                                                               \
    }
// Whole numbers wrap around, which C++ grants to unsigned ones only.
#define ARITHMETIC(NAME, SIGN, OTHERWISE)                                                                    \
    WITH_TWIN(                                                                                               \
        NAME,                                                                                                \
        if (areInts(left, right)) put(r[i.a], int(unsigned(left.rawInt()) SIGN unsigned(right.rawInt())));   \
        else if (areNumbers(left, right)) put(r[i.a], rawNumber(left) SIGN rawNumber(right)); else {         \
            frame->next = next;                                                                              \
            OTHERWISE(r[i.a], left, right);                                                                  \
        })
// A condition is followed by the jump that belongs to it.
#define JUMP_IF(OUTCOME) next = (OUTCOME) == bool(i.a) ? next + next->wide + 1 : next + 1
// Two whole numbers are compared as such, and a mix with a float as floats, so 10 equals 10.0.
// Anything else is left to the given expression.
#define COMPARISON(NAME, SIGN, OTHERWISE)                                                                    \
    WITH_TWIN(NAME, bool outcome = areInts(left, right)      ? left.rawInt() SIGN right.rawInt()             \
                                   : areNumbers(left, right) ? rawNumber(left) SIGN rawNumber(right)         \
                                                             : (OTHERWISE);                                  \
              JUMP_IF(outcome);)

    RESUME();
    for (;;) {
        // `next` is already one further here, so the distance of a jump counts from the
        // instruction behind it.
        const Instruction& i = *next++;
        switch (i.op) {
        case Op::Move: r[i.a] = r[i.b]; break;
        case Op::Constant: r[i.a] = constants[i.wide]; break;

        case Op::GetGlobal: {
            GlobalSite& site = frame->code->globals[i.b];
            frame->next = next;
            // Variables are searched each time and come first, so one that is defined later hides
            // the outside name from then on.
            if (const Value* found = site.find(variables)) r[i.a] = *found;
            else r[i.a] = getOutside(site);
            break;
        }
        case Op::SetGlobal: frame->code->globals[i.b].set(variables, r[i.a]); break;
        case Op::ExtendGlobal: {
            GlobalSite& site = frame->code->globals[i.b];
            frame->next = next;
            bool hasOwnText = r[i.c].kind() > Value::Kind::String; // its toString() may move the variables
            // Points into the table and is good only as long as no variable is added. When it is
            // null, set() looks the variable up anew after add() has finished, or creates it.
            Value* found = hasOwnText ? nullptr : site.find(variables);
            if (found) extendPlace(*found, r[i.a], r[i.c]);
            else site.set(variables, r[i.a] = add(r[i.a], r[i.c]));
            break;
        }
        case Op::GetBox: r[i.a] = static_cast<Box*>(r[i.b].rawBody())->value; break;
        case Op::SetBox: static_cast<Box*>(r[i.a].rawBody())->value = r[i.b]; break;

        case Op::GetField: {
            FieldSite& site = frame->code->members[i.c];
            frame->next = next;
            // Records have a fast path of their own; getMember() deals with all other kinds.
            if (r[i.b].kind() == Value::Kind::Record) r[i.a] = site.getFromRecord(r[i.b]);
            else r[i.a] = getMember(r[i.b], site);
            break;
        }
        case Op::SetField: {
            FieldSite& site = frame->code->members[i.c];
            frame->next = next;
            if (r[i.b].kind() == Value::Kind::Record) site.setInRecord(r[i.b], r[i.a]);
            else setMember(r[i.b], site, r[i.a]);
            break;
        }
        case Op::GetIndex: {
            const Value &object = r[i.b], &index = r[i.c];
            frame->next = next;
            if (object.kind() == Value::Kind::Array && index.kind() == Value::Kind::Int)
                r[i.a] = static_cast<ArrayBody*>(object.rawBody())->at(index.rawInt());
            else r[i.a] = getElement(object, index);
            break;
        }
        case Op::SetIndex:
            frame->next = next;
            // r[b] is the collection, r[c] the index and r[a] the value.
            setElement(r[i.b], r[i.c], r[i.a]);
            break;

        case Op::Call:
        case Op::CallMember: {
            frame->next = next;
            CHECK_STOP();
            // For CallMember the register still holds the object, so callOther() has to find the
            // function first.
            ScriptFunction* function = i.op == Op::Call ? ownFunction(r[i.a], frame->function()) : nullptr;
            if (!function) function = callOther(*frame, i);
            // The call is already done and its result lies in r[a].
            if (!function) break;
            // The arguments become the first registers of the called function without being
            // copied. With a = 4 and two arguments, r[5] and r[6] are its registers 0 and 1, and
            // the result comes back in r[4].
            enter(function, r + i.a + 1, i.b);
            RESUME();
            break;
        }
        case Op::Return:
            // The function and its code may be gone after this, so `i`, `r` and `constants` must
            // not be used before RESUME().
            leave(&r[i.a]);
            if (stack.top == entry) return;
            RESUME();
            break;
        case Op::ReturnNull:
            leave();
            if (stack.top == entry) return;
            RESUME();
            break;

            // Two whole numbers stay whole and wrap: 2147483647 + 1 gives -2147483648. Divide
            // always works with floats, so 7 / 2 is 3.5. Modulo has its fast path only for a right
            // side above zero, since C++ leaves a remainder by zero undefined, and the lowest
            // whole number by -1 too; modulo() gets the rest.
            ARITHMETIC(Add, +, addInto)
            ARITHMETIC(Subtract, -, subtractInto)
            ARITHMETIC(Multiply, *, multiplyInto)
            WITH_TWIN(Divide, put(r[i.a], left.toFloat() / right.toFloat());)
            WITH_TWIN(Modulo, frame->next = next; if (areInts(left, right) && right.rawInt() > 0)
                          put(r[i.a], left.rawInt() % right.rawInt());
                      else r[i.a] = modulo(left, right);)

        case Op::Jump: next += i.wide; break;
        // A jump that also attends, so that even a loop with an empty body does so each time
        // round.
        case Op::Loop:
            frame->next = next;
            CHECK_STOP();
            next += i.wide;
            break;
        // With the condition at 10, `next` is 11, where the jump lies. If that has a distance of
        // 5, a match goes on at 11 + 5 + 1 = 17, just as the jump itself would; otherwise 12
        // follows.
        case Op::IfTrue: JUMP_IF(r[i.b].toBool()); break;
        case Op::IfNull: JUMP_IF(r[i.b].isNull()); break;
        case Op::IfKnown:
        case Op::IfList:
        case Op::IfEnum:
            JUMP_IF(holds(*frame, i));
            break;
            // The two conditions for `more` swap their operands, so isLess() and isLessOrEqual()
            // suffice for all four orderings.
            COMPARISON(IfEqual, ==, left == right)
            COMPARISON(IfLess, <, isLess(left, right))
            COMPARISON(IfLessOrEqual, <=, isLessOrEqual(left, right))
            COMPARISON(IfMore, >, isLess(right, left))
            COMPARISON(IfMoreOrEqual, >=, isLessOrEqual(right, left))

        case Op::NextRange: {
            // r[a] is the count, r[a + 1] the end, which is not reached itself, and r[a + 2] the
            // loop variable. From 0 to 3 the variable becomes 0, 1 and 2; at 3 the loop falls
            // through to what follows.
            int count = r[i.a].rawInt();
            if (count >= r[i.a + 1].rawInt()) break;
            frame->next = next;
            CHECK_STOP();
            // Can't overflow, as the count is below the end. The script sees only the copy in r[a
            // + 2], so changing its variable doesn't change the number of rounds.
            put(r[i.a], count + 1);
            put(r[i.a + 2], count);
            next += i.wide;
            break;
        }
        case Op::NextElement:
        case Op::NextPair: {
            frame->next = next;
            CHECK_STOP();
            // The element goes to r[a + 2]; for pairs r[a + 3] is filled as well. When nothing is
            // left, the jump back to the body is not taken.
            bool goesOn = i.op == Op::NextElement ? nextElement(r[i.a], r[i.a + 1], r[i.a + 2])
                                                  : nextPair(r[i.a], r[i.a + 1], r[i.a + 2], r[i.a + 3]);
            if (goesOn) next += i.wide;
            break;
        }
        // Written here once for all instructions in perform(), many of which can raise errors.
        default: frame->next = next; perform(*frame, i);
        }
    }
#undef RESUME
#undef CHECK_STOP
#undef WITH_TWIN
#undef ARITHMETIC
#undef JUMP_IF
#undef COMPARISON
}

} // namespace hscript
