// Every note that Clack sings is a bubble, and the player's arrows float on the waves.
// A Haxe-syntax script reaches all objects of the song by name; `game` is the song itself.

var heights = []; // at which the arrows were when the song began

function onSongStart() {
    for (arrow in playerStrums) heights.push(arrow.y);
}

function update(elapsed) {
    for (lane => height in heights) {
        playerStrums.members[lane].y = height + 7 * Math.sin(Conductor.songPosition / 400 + lane);
    }
}

function opponentNoteHit(note) {
    if (note.isSustainNote) return; // the rest of a held note
    var mouth = dad.getMidpoint();
    var bubble = new FlxSprite(mouth.x - 48, mouth.y).loadGraphic(Paths.image('bubble'));
    bubble.scale.set(0.2, 0.2);
    add(bubble);

    var side = (note.noteData - 1.5) * 110; // lanes are numbered 0 to 3
    FlxTween.tween(bubble.scale, {x: 1, y: 1}, 0.5, {ease: FlxEase.backOut});
    FlxTween.tween(bubble, {x: bubble.x + side, y: bubble.y - 450, alpha: 0}, 2.5, {
        ease: FlxEase.quadOut,
        onComplete: function(tween) {
            remove(bubble, true);
            bubble.destroy();
        }
    });
}
