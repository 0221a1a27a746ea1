#pragma once

// Held during each call from the game into a script, whatever its language. Such calls may nest, as a script can
// reach code of the game that calls scripts again, but not without end: each level takes a part of the stack.
class ScriptCall {
  public:
    ScriptCall(); // raises an error at the limit
    ~ScriptCall() { --depth; }
    ScriptCall(const ScriptCall&) = delete;
    bool isOutermost() const { return depth == 1; }

  private:
    static constexpr int DEEPEST = 100;
    inline static int depth = 0;
};
