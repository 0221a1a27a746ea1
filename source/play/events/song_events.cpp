/*
 * Changes the scroll speed, at once or by a tween, and writes a text into a property found by its
 * path.
 */
#include "play/events/actions.h"
#include "scripting/ObjectPath.h"
#include "settings/ClientPrefs.h"

void changeScrollSpeed(PlayState& play, const String& factor, const String& seconds) {
    // An older tween would go on writing songSpeed against the new one.
    if (play.songSpeedTween) play.songSpeedTween->cancel();
    play.songSpeedTween = nullptr;
    double speed = PlaySession::SONG.speed * numberIn(factor, 1) *
                   ClientPrefs::getGameplaySetting("scrollspeed", 1).toFloat();
    // At a playback rate of 2, an event of 4 seconds gets a tween of 2.
    const double duration = numberIn(seconds) / play.playbackRate;
    if (duration <= 0) {
        play.songSpeed = speed;
        return;
    }
    Function done = Function(&play, [&play] { play.songSpeedTween = nullptr; });
    play.songSpeedTween = FlxTween::tween(&play, {{"songSpeed", speed}}, duration, {{"onComplete", done}});
}

void setPropertyFromText(PlayState&, const String& path, const String& text) {
    try {
        const Ref<ObjectPath> place = ObjectPath::of(path);
        const Value::Kind kind = place->read().kind();
        // Kinds that come after String in the enum are refused. The text is read as the kind
        // already there, so a number stays a number.
        if (kind > Value::Kind::String) raise("it can't be written as a text");
        place->write(readAs(kind, text));
    } catch (const Error& error) {
        trace("The event Set Property leaves " + path + " alone: " + error.what());
    }
}
