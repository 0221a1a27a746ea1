import MainMenuState;

final songs = ['Tutorial', 'Sidestep', 'Anchors Away'];
var rows = [];
var chosen = 0;

function create() {
    var back = new FlxSprite(0, 0, Paths.image('menuDesat'));
    back.color = 0xFF2A3C5A;
    add(back);
    for (i => song in songs) rows.push(add(new Alphabet(120, 140 + i * 110, song, true)));
    change(0);
}

function change(by:Int) {
    chosen = (chosen + by + songs.length) % songs.length;
    for (i => row in rows) {
        row.alpha = i == chosen ? 1 : 0.5;
        FlxTween.tween(row, {x: i == chosen ? 180 : 120}, 0.2, {ease: FlxEase.quadOut});
    }
}

function update(elapsed) {
    if (controls.UI_UP_P) change(-1);
    if (controls.UI_DOWN_P) change(1);
    if (controls.ACCEPT) openSubState(new ModdedSubState('about'));
    if (controls.BACK) switchState(new MainMenuState());
}
