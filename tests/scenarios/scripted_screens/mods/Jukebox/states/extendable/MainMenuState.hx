import flixel.util.FlxStringUtil;

var clock:FlxText;
var time = 0.0;

addOption('jukebox');

function createPost() {
    clock = new FlxText(0, 20, FlxG.width - 20, '');
    clock.setFormat(Paths.font('vcr.ttf'), 24, FlxColor.WHITE, 'right');
    clock.scrollFactor.set();
    add(clock);
}

function update(elapsed:Float) time += elapsed;

function updatePost(elapsed:Float) clock.text = FlxStringUtil.formatTime(time, false);

function onOptionSelected(name:String) {
    if (name == 'jukebox') switchState(new ModdedState('jukebox'));
}
