#include "scripting/TembraHX.h"

namespace kavo {

TembraHX::TembraHX(String path, Function primer, int type) : scriptName(path) {
    platform::log(path.std() + ": Haxe-syntax scripts don't run yet");
}

Value TembraHX::runFunc(String function, Array<> arguments) { return nullptr; }

void TembraHX::set(String name, Value value) {}

void TembraHX::destroy() { scriptName = nullptr; }

} // namespace kavo
