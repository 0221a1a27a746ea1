/*
 * Checks that members set by name through a PlayState or its class land in PlaySession, and that
 * changes there are read back.
 */
#include "game_test.h"
#include "play/PlayState.h"

namespace {

class PlayStateMembers : public GameTest {};

TEST_F(PlayStateMembers, whatLowerFloorsReadIsTheSameForScripts) {
    Ref<PlayState> play = make<PlayState>();
    const Class* statics = Class::resolve("PlayState");
    setProperty(play, "iconSize", 0.5);
    setProperty(play, "songSpeed", 3);
    setProperty(statics, "storyWeek", 7);
    // A string is no PlayState, so the instance becomes null.
    setProperty(statics, "instance", "no play state");
    EXPECT_EQ(PlaySession::iconSize, 0.5);
    EXPECT_EQ(PlaySession::songSpeed, 3);
    EXPECT_EQ(PlaySession::storyWeek, 7);
    EXPECT_EQ(PlaySession::instance, nullptr);
    PlaySession::iconSize = 1;
    EXPECT_EQ(getField(play, "iconSize"), Value(1.0));
}

} // namespace
