#pragma once

#include "screens/MusicBeatSubstate.h"
#include "scripting/TembraHX.h"

namespace kavo {

// A sub-screen with a script, see ScriptableState. F8 closes it, and BACK when the script is broken.
class ScriptableSubState : public MusicBeatSubstate {
  public:
    explicit ScriptableSubState(String name, String folder = "substates", Function primer = nullptr);

    Ref<TembraHX> script; // null when no mod has one
    String scriptName;    // free for scripts
    Function temp;        // the primer that came with the constructor

    void primer(Ref<TembraHX> script); // gives a script the sub-screen
    void create() override;
    void createPost(); // at the end of a subclass's create()
    void update(double elapsed) override;
    void updatePost(double elapsed); // at the end of its update()
    void stepHit() override;
    void beatHit() override;
    void sectionHit() override;
    void destroy() override;

  private:
    void loadScript(const String& name, const String& folder, const Function& primer);
};

} // namespace kavo
