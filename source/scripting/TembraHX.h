#pragma once

#include "prelude.h"
#include "screens/screen_override.h"

namespace kavo {

// A running Haxe-syntax script.
class TembraHX : public IFlxDestroyable {
  public:
    // `primer` is called with this object before the code runs. Type 0: `path` is a file; 1: it is the code.
    explicit TembraHX(String path, Function primer = nullptr, int type = 0);

    inline static Array<String>& supportedFileTypes = scriptFileTypes;

    String scriptName; // its path
    bool loaded = false;

    Value runFunc(String function, Array<> arguments); // null without that function
    void set(String name, Value value);
    void destroy() override;
};

} // namespace kavo
