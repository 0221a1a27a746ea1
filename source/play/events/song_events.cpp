#include "play/events/actions.h"
#include "scripting/ObjectPath.h"
#include "settings/ClientPrefs.h"

void changeScrollSpeed(PlayState& play, const String& factor, const String& seconds) {
    if (play.songSpeedTween) play.songSpeedTween->cancel();
    play.songSpeedTween = nullptr;
    double speed = PlaySession::SONG.speed * numberIn(factor, 1) *
                   ClientPrefs::getGameplaySetting("scrollspeed", 1).toFloat();
    const double duration = numberIn(seconds) / play.playbackRate;
    if (duration <= 0) {
        play.songSpeed = speed;
        return;
    }
    Function done = Function(&play, [&play] { play.songSpeedTween = nullptr; });
    play.songSpeedTween = FlxTween::tween(&play, {{"songSpeed", speed}}, duration, {{"onComplete", done}});
}

// The text as what stands there now: a truth value, a number or a text.
static Value readAs(Value::Kind kind, const String& text) {
    switch (kind) {
    case Value::Kind::Bool: return text.toLowerCase().trim() == "true" || numberIn(text) != 0;
    case Value::Kind::Int:
    case Value::Kind::Float:
        return text.contains("x") ? Value(wholeNumberIn(text)) : Value(numberIn(text)); // "0xFF…"
    default: return text;
    }
}

void setPropertyFromText(PlayState&, const String& path, const String& text) {
    try {
        const Ref<ObjectPath> place = ObjectPath::of(path);
        const Value::Kind kind = place->read().kind();
        if (kind > Value::Kind::String) raise("it can't be written as a text");
        place->write(readAs(kind, text));
    } catch (const Error& error) {
        trace("The event Set Property leaves " + path + " alone: " + error.what());
    }
}
