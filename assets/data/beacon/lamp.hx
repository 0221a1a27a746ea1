// The lamp of the lighthouse turns, once round in eight beats, until the sun is there.

import openfl.display.BlendMode;

var beam;

function createPost() {
    if (ClientPrefs.lowQuality || ClientPrefs.optimization) return;
    beam = new FlxSprite(1250, 246).loadGraphic(Paths.image('beam')); // where the lamp is
    beam.offset.set(0, beam.height / 2);
    beam.origin.set(0, beam.height / 2);
    beam.scrollFactor.set(0.9, 0.9); // as far away as the lighthouse
    beam.blend = BlendMode.ADD;
    insert(2, beam);
    var halfRound = Conductor.crochet / 1000 * 4 / game.playbackRate;
    FlxTween.tween(beam.scale, {x: -1}, halfRound, {type: FlxTween.PINGPONG, ease: FlxEase.sineInOut});
}

function onEvent(name, colours, seconds) {
    if (name == 'Light' && colours == '' && beam != null) FlxTween.tween(beam, {alpha: 0}, 4 / game.playbackRate);
}
