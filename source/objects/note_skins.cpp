/*
 * Builds the path of a note sheet from skin, kind and part, and falls back to the game's own skin
 * when a named one has no such image. A missing sheet is traced only the first time.
 */
#include "objects/note_skins.h"

#include "settings/Paths.h"
#include "song/PlaySession.h"

#include <set>

// "skins/mine" of the kind "HURT" is "skins/HURTmine".
static String dressed(const String& skin, const String& kind, const String& part) {
    // Without a slash lastIndexOf gives -1, so name is 0 and the kind goes in front of the whole
    // skin.
    const int name = skin.lastIndexOf("/") + 1;
    const String folder = PlaySession::isPixelStage ? "pixelUI/" : "";
    return folder + skin.substr(0, name) + kind + skin.substr(name) + part;
}

static void reportOnce(const String& sheet, const String& standIn) {
    static std::set<std::string> reported;
    if (!reported.insert(sheet.std()).second) return;
    trace("There are no notes images/" + sheet + ".png, " + standIn + " stands in");
}

String noteSheet(const String& skin, const String& kind, const String& part) {
    String standIn = "NOTE_assets";
    if (skin.isEmpty()) return dressed(standIn, kind, part);
    String sheet = dressed(skin, kind, part);
    if (Paths::finds("images/" + sheet + ".png", "IMAGE")) return sheet;
    standIn = dressed(standIn, kind, part);
    reportOnce(sheet, standIn);
    return standIn;
}
