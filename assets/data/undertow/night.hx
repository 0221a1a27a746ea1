// The town sings on after dark.
function createPost() {
    if (!ClientPrefs.optimization) game.members[0].loadGraphic(Paths.image('stageback-night'));
}
