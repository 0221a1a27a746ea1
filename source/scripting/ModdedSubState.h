#pragma once

#include "scripting/ScriptableSubState.h"

namespace kavo {

// A whole sub-screen that a script in substates/ makes: openSubState(new ModdedSubState("name"))
class ModdedSubState : public ScriptableSubState {
  public:
    explicit ModdedSubState(String name) : ScriptableSubState(name, "substates") {}

    void create() override {
        ScriptableSubState::create();
        createPost();
    }
    void update(double elapsed) override {
        if (std::exchange(isNew, false)) return;
        ScriptableSubState::update(elapsed);
        updatePost(elapsed);
    }
};

} // namespace kavo
