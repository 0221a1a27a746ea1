#include "scripting/HScript.h"

#include "scripting/haxe_presets.h"
#include "song/PlaySession.h"

// Of functions that the game calls back, as a timer does. Those of execute() are its caller's.
static void showError(const Value& error, int line) {
    const String text = "Haxe-syntax code, line "_s + line + ": " + error;
    trace(text);
    PlaySession::answers.show(text, FlxColor::RED);
}

HScript::HScript() {
    if (!parser) parser = make<hscript::Parser>();
    presetForAll(variables);
    variables.set("CustomSubstate", Class::resolve("CustomSubstate"));
    interp->handleErrors([interp = interp.get()](Value error) { // which forgets this function at its end
        showError(error, interp->posInfos()["lineNumber"].toInt());
    });
}

Value HScript::execute(String code) {
    parser->line = 1;
    parser->allowTypes = true;
    const Ref<hscript::Program> program = parser->parseString(code);
    try {
        return interp->execute(program);
    } catch (const Error& error) {
        raise("script:"_s + interp->posInfos()["lineNumber"].text() + ": " + error.message);
    }
}
