/*
 * Makes the receptors of both rows and starts the animations and splashes on them. makeReceptor()
 * combines the position, the alpha and the shift for middle scroll from the preferences of the
 * player. chart_notes.cpp uses the same shift for the notes of the opponent, so that they line up
 * with their receptors.
 */
#include "field/receptors.h"

#include "settings/ClientPrefs.h"
#include "song/PlaySession.h"

double receptorHeight() { return ClientPrefs::downScroll ? FlxG::height - 150 : 50; }

double receptorAlpha(int player) {
    if (player == 1) return 1;
    // A hidden row still has its receptors, only with alpha 0, so notes can go on following them.
    if (!ClientPrefs::opponentStrums) return 0;
    return ClientPrefs::middleScroll ? 0.35 : 1;
}

// Lanes 0 and 1 move by 310. In a screen 1280 wide, lanes 2 and 3 move by 310 + 640 + 25 = 975,
// which leaves the middle free.
double middleScrollShift(int lane) { return 310 + (lane > 1 ? FlxG::width / 2 + 25 : 0); }

Ref<StrumNote> makeReceptor(int lane, int player, double y, const String& skin, bool ignoreChartSkin) {
    const bool isInMiddle = ClientPrefs::middleScroll;
    const double x = isInMiddle ? PlaySession::STRUM_X_MIDDLESCROLL : PlaySession::STRUM_X;
    Ref<StrumNote> receptor = make<StrumNote>(x, y, lane, player, skin, ignoreChartSkin);
    if (player == 0 && isInMiddle) receptor->x += middleScrollShift(lane);
    receptor->downScroll = ClientPrefs::downScroll;
    receptor->alpha = receptorAlpha(player);
    return receptor;
}

// ---- what they show ----

void showPressed(const Ref<StrumNote>& receptor, bool isDown) {
    // A press doesn't cut off a running "confirm", but a release always leads back to "static".
    if (!receptor || (isDown && receptor->animation->name == "confirm")) return;
    receptor->playAnim(isDown ? "pressed" : "static");
    receptor->resetAnim = 0;
}

void flash(const Ref<StrumNote>& receptor, double seconds) {
    if (!receptor) return;
    // Forced, so that a second hit starts the animation again while the first still runs.
    receptor->playAnim("confirm", true);
    receptor->resetAnim = seconds;
}

// Pieces of a hold follow each other without a gap.
double flashOf(Note& note) { return note.isSustainNote && !note.isEndOfHold() ? 0.3 : 0.15; }

void splash(GroupOf<NoteSplash>& splashes, double x, double y, int lane, const Ref<Note>& note) {
    String skin = PlaySession::SONG.splashSkin;
    if (skin.isEmpty()) skin = "noteSplashes";
    double hue = 0, saturation = 0, brightness = 0;
    if (const Array<int> colours = ClientPrefs::arrowHSV[lane]; !colours.isNull()) {
        // The preferences hold degrees and percent, the splash takes fractions: a hue of 180
        // becomes 0.5, a saturation of -50 becomes -0.5.
        hue = colours[0] / 360.0;
        saturation = colours[1] / 100.0;
        brightness = colours[2] / 100.0;
        if (note) {
            skin = note->noteSplashTexture;
            hue = note->noteSplashHue;
            saturation = note->noteSplashSat;
            brightness = note->noteSplashBrt;
        }
    }
    // Takes a splash from the group that has finished, if there is one, so setupNoteSplash() has
    // to set everything again.
    const Ref<NoteSplash> splash = cast<NoteSplash>(splashes.recycle(classFor<NoteSplash>()));
    splash->setupNoteSplash(x, y, lane, skin, hue, saturation, brightness);
}
