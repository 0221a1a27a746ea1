#pragma once

#include "hscript/code.h"
#include "hscript/syntax.h"

#include <algorithm>

namespace hscript {

using Jumps = std::vector<int>; // that still need their target

// Writes the instructions of one function, and hands out its registers like a stack.
class CodeWriter {
  protected:
    int emit(Op op, int a = 0, int b = 0, int c = 0) {
        code->instructions.emplace_back(op, a, b, c);
        code->lines.push_back(line);
        return here() - 1;
    }
    int emitWide(Op op, int a, int wide) {
        int index = emit(op, a);
        code->instructions.back().wide = wide;
        return index;
    }
    int here() const { return int(code->instructions.size()); }
    void land(int jump, int target) { code->instructions[size_t(jump)].wide = target - jump - 1; }
    void landHere(const Jumps& jumps) {
        for (int jump : jumps) land(jump, here());
    }
    int jump() { return emitWide(Op::Jump, 0, 0); }
    void jumpIf(Op op, bool wanted, int b, int c, Jumps& jumps) {
        emit(op, wanted, b, c);
        jumps.push_back(jump());
    }
    void jumpBack(int target) { land(emitWide(Op::Loop, 0, 0), target); }

    [[noreturn]] void tooLarge() const { throw SyntaxError{"The function is too large", line}; }
    template <class List> int added(const List& list) const { // the index of what was added last
        if (list.size() > MOST) tooLarge();
        return int(list.size()) - 1;
    }
    bool hasRoomForConstants() const { return code->constants.size() < MOST; }
    int constant(const Value& value) {
        code->constants.push_back(value);
        return added(code->constants);
    }
    void loadConstant(int target, const Value& value) { // without a limit to their number
        code->constants.push_back(value);
        emitWide(Op::Constant, target, int(code->constants.size()) - 1);
    }
    int global(Name name) {
        code->globals.emplace_back(name);
        return added(code->globals);
    }
    int member(Name name) {
        code->members.emplace_back(name);
        return added(code->members);
    }

    int reserve(int count = 1) {
        int first = next;
        next += count;
        if (next > MOST) tooLarge();
        code->registers = std::max(code->registers, next);
        return first;
    }
    struct Temporaries { // given back at the end
        explicit Temporaries(CodeWriter& writer) : writer(writer), next(writer.next) {}
        ~Temporaries() { writer.next = next; }
        CodeWriter& writer;
        int next;
    };

    Ref<FunctionCode> code = make<FunctionCode>();
    int line = 0; // of what is written
    int next = 0; // the first free register

  private:
    static constexpr int MOST = 0xFFFF; // registers, members and names of one function
};

} // namespace hscript
