#!/usr/bin/python3
"""Copies the free fonts into assets/fonts under the names that the game asks for.

Needs the Debian packages fonts-fantasque-sans, fonts-spleen, fonts-open-sans, fonts-manrope and
python3-fonttools.
"""

import shutil

from fontTools.ttLib import TTFont

from sheets import ASSETS

FONTS = ASSETS / "fonts"
SYSTEM = "/usr/share/fonts/"

COPIES = {
    "vcr.ttf": "truetype/fantasque-sans/Normal/TTF/FantasqueSansMono-Bold.ttf",
    "pixel.otf": "opentype/spleen/spleen-8x16.otf",
    "Segoe.ttf": "truetype/open-sans/OpenSans-Regular.ttf",
    "SegoeBold.ttf": "truetype/open-sans/OpenSans-Bold.ttf",
    "engine/monsterrat.ttf": "truetype/manrope/Manrope-Medium.ttf",
}
LICENCES = {"fantasque-sans": "vcr.ttf", "spleen": "pixel.otf and engine/nokiafc22.otf",
            "open-sans": "Segoe.ttf and SegoeBold.ttf", "manrope": "engine/monsterrat.ttf"}


def write_small_font():
    """Spleen is drawn on 12 pixels; widgets ask for size 8 and must get exactly those pixels."""
    font = TTFont(SYSTEM + "opentype/spleen/spleen-6x12.otf", recalcTimestamp=False)
    units = font["head"].unitsPerEm * 8 // 12
    font["head"].unitsPerEm = units
    font["CFF "].cff.topDictIndex[0].FontMatrix = [1 / units, 0, 0, 1 / units, 0, 0]
    font.save(FONTS / "engine/nokiafc22.otf")


def write_licences():
    for package, files in LICENCES.items():
        with open(f"/usr/share/doc/fonts-{package}/copyright", encoding="utf-8") as source:
            terms = source.read()
        if "Apache-2.0" in terms:  # only named there
            with open("/usr/share/common-licenses/Apache-2.0", encoding="utf-8") as source:
                terms += "\n" + source.read()
        (FONTS / f"LICENCE-{package}.txt").write_text(f"This licence is for {files}.\n\n{terms}", encoding="utf-8")


if __name__ == "__main__":
    (FONTS / "engine").mkdir(parents=True, exist_ok=True)
    for name, source in COPIES.items():
        shutil.copyfile(SYSTEM + source, FONTS / name)
    write_small_font()
    write_licences()
