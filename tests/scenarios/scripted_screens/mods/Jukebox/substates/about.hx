function create() {
    var text = new FlxText(0, 0, 640, 'Back or Enter closes this.', 32);
    text.screenCenter();
    add(text);
}

function updatePost(elapsed) {
    if (controls.BACK || controls.ACCEPT) close();
}
