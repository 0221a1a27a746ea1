#pragma once

#include "scripting/TembraHX.h"

// What scripted screens and sub-screens have in common. Their script may be null.
namespace kavo::screen_script {

// Runs the script of that name and gives it: one from a mod, else the game's own. Of several with different
// endings all run, and the last one stays.
Ref<TembraHX> start(const String& folder, const String& name, const Function& primer);

// Puts a screen in the place of the play state that scripts otherwise know.
void giveScreen(TembraHX& script, const char* variable, const Value& screen);

void call(const Ref<TembraHX>& script, const char* hook, const Array<>& arguments = {});
// For the hooks of the beat: first the script gets the new count.
void count(const Ref<TembraHX>& script, const char* counter, int value, const char* hook);
void end(const Ref<TembraHX>& script);
bool isBroken(const Ref<TembraHX>& script); // it is missing, or has ever failed
bool isWhole(const Ref<TembraHX>& script);  // it isn't broken, and has an update() to lead out

} // namespace kavo::screen_script
