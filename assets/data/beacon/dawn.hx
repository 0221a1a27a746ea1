// The song begins while the night ends. When its light turns white, in the last refrain, the sun comes up.

var dawn;

function createPost() {
    if (ClientPrefs.optimization) return;
    var night = game.members[0].loadGraphic(Paths.image('stageback-night'));
    dawn = new FlxSprite(night.x, night.y).loadGraphic(Paths.image('stageback-dawn'));
    dawn.scrollFactor.set(night.scrollFactor.x, night.scrollFactor.y);
    dawn.antialiasing = night.antialiasing;
    dawn.alpha = 0.35; // a first light over the sea
    insert(1, dawn);
}

function onEvent(name, colours, seconds) {
    if (name == 'Light' && colours == '' && dawn != null) FlxTween.tween(dawn, {alpha: 1}, 8 / game.playbackRate);
}
