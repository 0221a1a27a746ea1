// The light of the place takes on a colour. Two panes of coloured glass hang in it: one behind the girlfriend,
// which colours the scenery, and one before everybody.

import openfl.display.BlendMode;

function pane() {
    var glass = new FlxSprite().makeGraphic(1, 1);
    glass.scale.set(4000, 3000); // more than the camera ever sees
    glass.scrollFactor.set(0, 0);
    glass.screenCenter(XY);
    glass.blend = BlendMode.MULTIPLY;
    return glass;
}

var scenery = pane(), everybody = pane();

function createPost() {
    if (ClientPrefs.lowQuality || ClientPrefs.optimization) return;
    addBehindGF(scenery);
    add(everybody);
    // The light in which a song begins is there before it does.
    var beginning = ClientPrefs.noteOffset * game.playbackRate;
    for (event in game.eventNotes)
        if (event.event == 'Light' && event.strumTime <= beginning) change(event.value1, 0.01);
}

function onEvent(name, colours, seconds) {
    if (name == 'Light') change(colours, Std.parseFloat(seconds));
}

function change(colours, seconds) {
    // Nobody who avoids flashing lights gets a sudden change.
    if (!ClientPrefs.flashing) seconds = Math.max(seconds, 1);
    var wanted = (colours == '' ? 'FFFFFF' : colours).split(',');
    turn(scenery, wanted[0], seconds);
    turn(everybody, wanted.length > 1 ? wanted[1] : 'FFFFFF', seconds);
}

function turn(glass, colour, seconds) {
    FlxTween.cancelTweensOf(glass);
    FlxTween.color(glass, seconds / game.playbackRate, glass.color, Std.parseInt('0xFF' + StringTools.trim(colour)));
}
