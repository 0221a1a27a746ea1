// This runs in the main menu. Clack dances there until somebody presses C, and then for good: the game keeps it.

var clack;

function create() {
    // Name, how to earn it, tag, whether it is hidden until then. Its picture is images/achievements/TAG.png.
    var award = ['Sideways Star', 'Beat "Sidestep" without a miss.', 'sideways_star', false];
    if (Achievements.getAchievementIndex(award[2]) < 0) Achievements.achievementsStuff.push(award);
}

function createPost() {
    clack = new FlxSprite(-80, FlxG.height - 490);
    clack.frames = Paths.getSparrowAtlas('menucharacters/Menu_Clack');
    clack.animation.addByPrefix('idle', 'clack idle', 24);
    clack.animation.play('idle');
    clack.scrollFactor.set();
    clack.visible = FlxG.save.data.clackHides != true;
    add(clack);
}

function update(elapsed) {
    if (!FlxG.keys.justPressed.C) return;
    clack.visible = !clack.visible;
    FlxG.save.data.clackHides = !clack.visible;
    FlxG.save.flush();
}
