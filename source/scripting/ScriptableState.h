#pragma once

#include "screens/MusicBeatState.h"

namespace kavo {

// A screen that a mod's script can add to: the script has functions with the names of the hooks.
// Scripts don't run yet: none is looked for, and no screen is replaced by one.
class ScriptableState : public MusicBeatState {
  public:
    String scriptName;
    Function temp; // of the subclass: gives the script more variables

    void createPost() {}               // at the end of a subclass's create()
    void updatePost(double elapsed) {} // at the end of its update()

  protected:
    // `name`: of the script, null for the name of the screen's class; `primer`: see `temp`.
    ScriptableState(String name = nullptr, String folder = "states/extendable", Function primer = nullptr)
        : temp(primer) {}
    // Calls a function of the script, if there is one.
    void callScript(const String& function, const Array<>& arguments = {}) {}
};

} // namespace kavo
