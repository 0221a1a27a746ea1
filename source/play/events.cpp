/*
 * Prepares and fires the events of a chart. eventPushed() lets a built-in event load what it
 * needs, checkEventNote() fires those whose time has come, and triggerEventNote() carries out the
 * built-in action and then tells the scripts. A name that isn't in the built-in table reaches the
 * scripts alone.
 */
#include "play/events/actions.h"

#include "runtime/std/Std.h"
#include "settings/ClientPrefs.h"
#include "song/Conductor.h"

#include <cmath>

double numberIn(const String& value, double otherwise) {
    // Text without a leading number parses to NaN, so both "" and "abc" give the fallback.
    const double number = Std::parseFloat(value);
    return std::isfinite(number) ? number : otherwise;
}

int wholeNumberIn(const String& value, int otherwise) {
    const Value number = Std::parseInt(value);
    return number.isNull() ? otherwise : number.toInt();
}

static const BuiltInEvent* findBuiltIn(const String& name) {
    for (const BuiltInEvent& event : builtInEvents())
        if (name == event.name) return &event;
    return nullptr;
}

static String textIn(const Record& event, Name value) { return event.get(value, ""); }

// ---- events of the chart, waiting for their time ----

double PlayState::eventNoteEarlyTrigger(Record event) {
    const String name = event["event"].toText();
    // Both kinds of script are asked before either answer is read, and Lua's counts first. An
    // answer of 0 is taken as none and leaves the lead to the table.
    for (const Value& answer :
         {callOnLuas("eventEarlyTrigger", {name}), callOnHaxes("eventEarlyTrigger", {name})})
        if (answer.isNumber() && answer.toFloat() != 0) return answer.toFloat();
    const BuiltInEvent* builtIn = findBuiltIn(name);
    return builtIn ? builtIn->lead : 0;
}

void PlayState::eventPushed(Record event) {
    const String name = event["event"].toText();
    if (const BuiltInEvent* builtIn = findBuiltIn(name); builtIn && builtIn->prepare)
        builtIn->prepare(*this, textIn(event, "value1"), textIn(event, "value2"));
    // Once the song is open, nobody asks any more.
    if (!eventPushedMap.isNull()) eventPushedMap.set(name, true);
}

void PlayState::checkEventNote() {
    while (eventNotes.length > 0) {
        const Record event = eventNotes[0];
        if (!event.isNull() && Conductor::songPosition < event["strumTime"].toFloat()) return;
        // Taken out before it fires, so an action that leads back here can't fire it twice.
        eventNotes.shift();
        if (!event.isNull())
            triggerEventNote(event["event"].toText(), textIn(event, "value1"), textIn(event, "value2"));
    }
}

static void carryOut(PlayState& play, const BuiltInEvent& event, const String& value1, const String& value2) {
    if (!event.hasProps || event.hasProps(play)) return event.happen(play, value1, value2);
    if (!ClientPrefs::optimization && !ClientPrefs::lowQuality)
        trace("This stage has nothing for the event "_s + event.name);
}

void PlayState::triggerEventNote(String name, String value1, String value2) {
    if (name == "Change Scroll Speed" && songSpeedType == "constant") return; // as if it weren't there
    if (const BuiltInEvent* builtIn = findBuiltIn(name)) // scripts may leave the values out
        carryOut(*this, *builtIn, value1.isNull() ? "" : value1, value2.isNull() ? "" : value2);
    // Scripts get the values as they came, null included, and are told even when the stage lacks
    // the props.
    callOnScripts("onEvent", {name, value1, value2});
}
