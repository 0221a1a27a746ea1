"""What a voice looks like: three strokes that fly out in the lane's colour. All singers share it."""

from kit import curve, stroke
from palette import INK
from rig import turned

FLIGHT = (0.05, 0.3, 0.55, 0.75, 0.9)  # how far the strokes are, frame by frame


def sound_waves(context, start, progress, colour, size=1.0):
    """Strokes along +x from `start`; they fly for `progress` from 0 to 1 and shrink."""
    out = start + progress * 26 * size
    for angle, reach in ((-24, 22), (0, 30), (24, 22)):
        near = turned((out, 0), angle)
        far = turned((out + reach * size * (1.1 - progress * 0.6), 0), angle)
        stroke(context, curve([near, far]), INK, 11 * size + 11)
        stroke(context, curve([near, far]), colour, 11 * size)


def add_waves(poses, first=0):
    for pose, progress in zip(poses[first:], FLIGHT):
        pose.waves = progress
