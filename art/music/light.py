"""The light of each song: it follows how loud a part is.

Two colours fall on the place, one on the scenery and one on everybody. Parts without a line have white light, and
after the last refrain nothing changes any more.
"""

from song import CALM, INTRO, LAST_REFRAIN, REFRAIN, VERSE

LIGHT = {
    "Lamplighter": {INTRO: "A8A8DC, DCDCFA", VERSE: "D4D0F0, F2F0FF", CALM: "9494CC, DCDEFA"},
    "Undertow": {INTRO: "B4BCF0, C8D0FA", VERSE: "FFFFFF, D8DEFF", REFRAIN: "FFFFFF, EEF0FF", CALM: "9CA4E4, CCD4FC",
                 LAST_REFRAIN: "FFFFFF, F4F4FF"},
    "Beacon": {INTRO: "A4ACE4, C4CCF4", VERSE: "E0E4FF, D4DAFF", REFRAIN: "FFFFFF, EEF0FF", CALM: "8088C8"},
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
