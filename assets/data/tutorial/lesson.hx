// The owl gives this lesson from her own place, and the camera comes nearer than usual: it aims so that both
// faces stay free.
function createPost() {
    game.opponentCameraOffset = [0, 40];
    game.boyfriendCameraOffset = [-60, 90];
    game.moveCamera(true);
}
