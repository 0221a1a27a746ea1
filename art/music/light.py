"""The light of each song: it follows how loud a part is.

Two colours fall on the place, one on the scenery and one on everybody. Parts without a line have white light, and
after the last refrain nothing changes any more.
"""

from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, VERSE

LIGHT = {
    # from dusk to dawn
    "Lamplighter": {INTRO: "A8A8DC, DCDCFA", VERSE: "D4D0F0, F2F0FF", CALM: "9494CC, DCDEFA"},
    "Undertow": {INTRO: "B4BCF0, C8D0FA", VERSE: "FFFFFF, D8DEFF", REFRAIN: "FFFFFF, EEF0FF", CALM: "9CA4E4, CCD4FC",
                 LAST_REFRAIN: "FFFFFF, F4F4FF"},
    "Beacon": {INTRO: "A4ACE4, C4CCF4", VERSE: "E0E4FF, D4DAFF", REFRAIN: "FFFFFF, EEF0FF", CALM: "8088C8"},
    # the clouds pile up, and break
    "Candle End": {INTRO: "9CA4C0, E8ECFF", CALM: "8C94B4, FFF0DC"},
    "Squall": {INTRO: "A4B0F4, E8ECFF", VERSE: "A4B0F4, E8ECFF", REFRAIN: "B4C0FF", CALM: "FFFFFF, FFF4E4",
               LAST_REFRAIN: "B4C0FF"},
    "Monster": {INTRO: "9088D0", VERSE: "B4A8EC, F0ECFF", REFRAIN: "D0C4FF", CALM: "9088D0"},
    # late, later, and the sparks of the wire
    "Half Past Moon": {INTRO: "A4B4FF, E8ECFF", VERSE: "A4B4FF, E8ECFF", CALM: "9CA8F0"},
    "Sparks": {INTRO: "F4B8D4", VERSE: "F4B8D4", CALM: "D8A4D8"},
    # the sun goes down behind the regatta
    "Full Throttle": {INTRO: "FFDCC8", VERSE: "FFDCC8", REFRAIN: "FFDCC8", CALM: "F0B4B0, FFECE4",
                      LAST_REFRAIN: "FFD0B8"},
    "Low Bridge": {INTRO: "E4BCDC, F0DCEC", VERSE: "E4BCDC, F0DCEC", REFRAIN: "F0C0D8, F8E4EC", CALM: "AC94D0, DCD0F4",
                   LAST_REFRAIN: "F0C0D8, F8E4EC"},
    # the shutters close
    "Cocoa": {CALM: "C8B0B0, FFF4E4"},
    "Eggnog": {INTRO: "CCC8FF", VERSE: "CCC8FF", CALM: "8C90C0, DCE4FF"},
    "Winter Horrorland": {INTRO: "9CB4D0, E4F0FF", CALM: "8C9CC4"},
    # the hero loses his temper
    "Roses": {INTRO: "E8B8D0", VERSE: "E8B8D0", REFRAIN: "F0B0B8", CALM: "B098D0, F4ECFF", LAST_REFRAIN: "F0B0B8"},
    # morning, noon and evening in the kitchen
    "Ugh": {INTRO: "ECECFF, F8F8FF", CALM: "C4C8E8, F0F0FF"},
    "Guns": {CALM: "D4C4C8, FFF4EC"},
    "Stress": {INTRO: "FFDCC8", VERSE: "FFDCC8", REFRAIN: "FFE4D0", CALM: "B8A4D4, F4ECFF", LAST_REFRAIN: "FFE4D0"},
}
SUDDEN, SLOW = 0.3, 1.5     # seconds that it takes to change, in refrains and elsewhere


def light_events(song):
    """-> [(sixteenth, name, value 1, value 2)]"""
    found, last = [], ""
    for section, start, _ in song.placed_sections():
        colours = LIGHT.get(song.title, {}).get(section.loud, "")
        if colours != last:
            found.append((start, "Light", colours, SUDDEN if section.loud in (REFRAIN, LAST_REFRAIN) else SLOW))
        last = colours
        if section.loud == LAST_REFRAIN:
            break
    return found
