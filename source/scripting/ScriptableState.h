#pragma once

#include "screens/MusicBeatState.h"
#include "scripting/TembraHX.h"

namespace kavo {

// A screen that a mod's script adds to: before each hook of the screen, the script's function of that name
// runs. F8 goes back to the screen before. Where the screen is nothing but a script, BACK leads to the mods menu if that
// is broken or missing, and to the main menu if it has no update().
class ScriptableState : public MusicBeatState {
  public:
    // `name`: of the script file, null for the name of the screen's
    // class. `primer`: gives the script more variables.
    explicit ScriptableState(String name = nullptr, String folder = "states/extendable",
                             Function primer = nullptr);

    Ref<TembraHX> script; // null when no mod has one
    String scriptName;    // free for scripts
    Function temp;        // the primer that came with the constructor

    void primer(Ref<TembraHX> script); // gives a script the screen
    void create() override;
    void createPost(); // at the end of a subclass's create()
    void update(double elapsed) override;
    void updatePost(double elapsed); // at the end of its update()
    void stepHit() override;
    void beatHit() override;
    void sectionHit() override;
    void getEvent(String id, Value sender, Value data, Array<> params = nullptr) override;
    void destroy() override;

  protected:
    // A script may use the members of its screen as soon as it is loaded, so a subclass that has some loads
    // it at the end of its own constructor.
    enum ScriptFollows { scriptFollows };
    explicit ScriptableState(ScriptFollows) : isAllScript(false) {}
    void loadScript(String name = nullptr, String folder = "states/extendable", Function primer = nullptr);

  private:
    void goHome();
    bool isAllScript = true;
};

} // namespace kavo
