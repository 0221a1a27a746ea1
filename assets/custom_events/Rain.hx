// It rains. One picture of drops repeats over the whole view and falls.

import flixel.addons.display.FlxBackdrop;

var drops;

function createPost() {
    if (ClientPrefs.lowQuality || ClientPrefs.optimization) return;
    drops = new FlxBackdrop(Paths.image('rain'));
    drops.velocity.set(-450, 1530); // as the drops are slanted
    drops.alpha = 0;
    add(drops);
    var beginning = ClientPrefs.noteOffset * game.playbackRate;
    for (event in game.eventNotes)
        if (event.event == 'Rain' && event.strumTime <= beginning) drops.alpha = Std.parseFloat(event.value1);
}

function onEvent(name, strength, seconds) {
    if (name != 'Rain' || drops == null) return;
    FlxTween.cancelTweensOf(drops);
    FlxTween.tween(drops, {alpha: Std.parseFloat(strength)}, Math.max(Std.parseFloat(seconds), 0.1) / game.playbackRate);
}
