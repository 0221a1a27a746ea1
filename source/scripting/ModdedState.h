#pragma once

#include "scripting/ScriptableState.h"

namespace kavo {

// A whole screen that a script in states/ makes. Another script opens it: switchState(new
// ModdedState("name"))
class ModdedState : public ScriptableState {
  public:
    explicit ModdedState(String name) : ScriptableState(name, "states") {}

    void create() override {
        ScriptableState::create();
        createPost();
    }
    void update(double elapsed) override {
        ScriptableState::update(elapsed);
        updatePost(elapsed);
    }
};

} // namespace kavo
