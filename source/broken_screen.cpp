#include "broken_screen.h"

#include "lime/app/Application.h"
#include "menus/MainMenuState.h"

using kavo::ScriptableState;

bool leavesBrokenScreen(const Error& error) {
    static Ref<FlxState> left; // there may be more errors before the switch
    if (FlxG::state == left) return true;
    Ref<ScriptableState> screen = cast<ScriptableState>(FlxG::state);
    if (!screen || !screen->script) return false;
    left = screen;

    String text = "The script " + screen->script->scriptName +
                  " has taken something from its screen that the game needs: " + error.message;
    platform::log(text.view());
    screen->script->destroy();
    lime::app::Application::current->window->alert(text, "Haxe script error");
    ScriptableState::skipNextScript = true;
    FlxG::switchState(make<MainMenuState>());
    return true;
}
