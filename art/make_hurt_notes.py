#!/usr/bin/python3
"""Notes that hurt: burnt lanterns with a glowing cross, dark in every lane, so that nobody sings them by mistake.

Writes HURTNOTE_assets and HURTnoteSplashes, whose frames have the names of the harmless ones.
"""

from kit import Canvas, paint, stroke, with_clip, write_sheet
from make_notes import (FLICKER, FLICKER_HOLD, LANES, MIDDLE, OUTLINE, SIDE, SPLASH_FRAMES, arrow, ribs, splash,
                        streamer)
from palette import CREAM_LIGHT, SOOT, SOOT_DARK, SOOT_LIGHT


def burnt_note(angle, flicker):
    canvas = Canvas(SIDE, SIDE)
    context, shape = canvas.context, arrow(angle)
    paint(context, shape, SOOT, SOOT_DARK, (-6, -8), OUTLINE)

    def inside():
        ribs(context, angle, SOOT_DARK, 0.8)
        stroke(context, shape, SOOT_LIGHT, 17 + 3 * flicker)
        stroke(context, shape, SOOT_DARK, OUTLINE)
    with_clip(context, shape, inside)
    for colour, width in ((SOOT_DARK, 30), (SOOT_LIGHT, 17 + 2 * flicker), (CREAM_LIGHT, 6 + flicker)):
        for rise in (-1, 1):
            def bar(path, rise=rise):
                path.move_to(MIDDLE - 19, MIDDLE - 19 * rise)
                path.line_to(MIDDLE + 19, MIDDLE + 19 * rise)
            stroke(context, bar, colour, width)
    return canvas


def note_frames():
    frames = []
    for colour, _, angle in LANES:
        drawings = {flicker: burnt_note(angle, flicker) for flicker in set(FLICKER)}
        steps = [flicker for flicker in FLICKER for _ in range(FLICKER_HOLD)]
        frames += [(f"{colour}{i:04}", drawings[flicker]) for i, flicker in enumerate(steps)]
        frames.append((f"{colour} hold piece0000", streamer("soot", tail=False)))
        end = "pruple end hold" if colour == "purple" else f"{colour} hold end"
        frames.append((f"{end}0000", streamer("soot", tail=True)))
    return frames


def splash_frames():
    bursts = {(variant, i): splash("soot", variant, (i + 0.4) / SPLASH_FRAMES)
              for variant in (1, 2) for i in range(SPLASH_FRAMES)}
    return [(f"note splash {colour} {variant}{i:04}", burst)
            for colour, _, _ in LANES for (variant, i), burst in bursts.items()]


if __name__ == "__main__":
    frames = note_frames()
    write_sheet("HURTNOTE_assets", frames, seamless=[name for name, _ in frames if "hold" in name])
    write_sheet("HURTnoteSplashes", splash_frames())
