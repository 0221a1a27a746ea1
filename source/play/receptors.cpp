/*
 * Builds the four receptors of one side in each call: player 0 is the opponent, 1 the player. They
 * must be added in lane order, because moveNotes finds a note's receptor in these groups by its
 * noteData.
 */
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"

// The player's row takes the middle; the opponent's stands around it, two lanes on each side.
double PlayState::middleScrollShift(int lane) { return 310 + (lane > 1 ? FlxG::width / 2 + 25 : 0); }

void PlayState::generateStaticArrows(int player) {
    const bool isOpponent = player < 1;
    // Hidden receptors are still made, with an alpha of 0. Notes that copy the alpha take it over,
    // so they vanish as well.
    const double alpha = !isOpponent                    ? 1
                         : !ClientPrefs::opponentStrums ? 0
                         : ClientPrefs::middleScroll    ? 0.35
                                                        : 1;
    const String skin = ClientPrefs::ignoreSkin ? String()
                        : player == 0           ? dad->noteSkin
                                                : boyfriend->noteSkin;

    for (int lane = 0; lane < 4; ++lane) {
        double x = ClientPrefs::middleScroll ? STRUM_X_MIDDLESCROLL : STRUM_X;
        Ref<StrumNote> receptor = make<StrumNote>(x, strumLine->y, lane, player, skin);
        receptor->downScroll = ClientPrefs::downScroll;
        if (isStoryMode || skipArrowStartTween) {
            receptor->alpha = alpha;
        } else {
            receptor->alpha = 0;
            // Lane 3 begins to appear after 0.5 + 0.6 = 1.1 seconds.
            FlxTween::tween(receptor, {{"alpha", alpha}}, 1,
                            {{"ease", FlxEase::circOut}, {"startDelay", 0.5 + 0.2 * lane}});
        }
        if (player == 1) {
            playerStrums->add(receptor);
        } else {
            // In a window 1280 wide lanes 0 and 1 move by 310, lanes 2 and 3 by 310 + 640 + 25 =
            // 975.
            if (ClientPrefs::middleScroll) receptor->x += middleScrollShift(lane);
            opponentStrums->add(receptor);
        }
        strumLineNotes->add(receptor);
        receptor->postAddedToGroup();
    }
}
