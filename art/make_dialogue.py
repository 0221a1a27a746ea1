#!/usr/bin/python3
"""Draws what talks between songs: the speech bubble and the portraits of fox, owl and heron."""

import math
from types import SimpleNamespace

import fox
import heron
import owl
from figure import Move, Stand, draw_frames, write_json
from kit import Canvas, fill, polygon, shifted, stroke, with_clip
from palette import CREAM, INK, NIGHT, NIGHT_DARK
from rig import joint
from sheets import write_sheet

# The bubble. Its frame is larger when somebody shouts; the panel under the text stays where it is.

PANEL = 1260, 386
SHOUT, SHOUT_IN_THE_MIDDLE = (40, 67), (40, 30)  # room around the panel
GROWTH = 0.7, 0.9, 1.0, 0.97  # how it opens: upwards, since portraits end behind its lower half


def _edge(loud, wobble):
    """Round and calm, or all spikes."""
    left, top, right, bottom = 18, 46, PANEL[0] - 18, PANEL[1] - 38
    if not loud:
        lift = math.sin(wobble * math.tau / 3) * 3
        corners = [(left, top + lift), (right, top - lift), (right + lift, bottom), (left - lift, bottom)]
        return polygon(corners, 58)
    points = []
    for start, end, outwards, count, spikes in (
        ((left, top), (right, top), (0, -1), 16, (16, -12)), ((right, top), (right, bottom), (1, 0), 4, (16, -12)),
        # the screen ends below
        ((right, bottom), (left, bottom), (0, 1), 16, (2, -14)), ((left, bottom), (left, top), (-1, 0), 4, (16, -12)),
    ):
        for i in range(count):
            reach = spikes[(i + wobble + 1) % 2]
            points.append(tuple(a + (b - a) * i / count + out * reach for a, b, out in zip(start, end, outwards)))
    return polygon(points, 6)


def bubble(tail_x, loud, wobble=0, size=1.0, room=(0, 0)):
    """A dark panel with a cream rim; its tail points up to the speaker."""
    canvas = Canvas(PANEL[0] + 2 * room[0], PANEL[1] + room[1] + (33 if room[1] else 0))
    context = canvas.context
    context.translate(*room)
    with joint(context, tail_x, PANEL[1], 0, 1 - (1 - size) * 0.08, size):
        context.translate(-tail_x, -PANEL[1])
        lean = 46 if tail_x > PANEL[0] / 2 else 0
        tip = 2 if room[1] else 19  # its rim needs room as well
        tail = polygon([(tail_x - 46, 90), (tail_x + lean, tip), (tail_x + 46, 90)], [4, 6, 4])
        edge = _edge(loud, wobble)
        for shape in (edge, tail):
            stroke(context, shape, INK, 34)
        for shape in (edge, tail):
            stroke(context, shape, CREAM, 18)
        for shape in (edge, tail):
            fill(context, shape, NIGHT_DARK)
        with_clip(context, edge, lambda: fill(context, shifted(edge, -10, -12), NIGHT))
        fill(context, tail, NIGHT)
    return canvas


def bubble_frames():
    """Names as the dialogue box asks for them."""
    right, middle = PANEL[0] - 240, 575
    frames = []
    for calm_name, open_name, tail_x, loud, room in (
        ("speech bubble normal", "Speech Bubble Normal Open", right, False, (0, 0)),
        ("AHH speech bubble", "speech bubble loud open", right, True, SHOUT),
        ("speech bubble middle", "Speech Bubble Middle Open", middle, False, (0, 0)),
        ("AHH Speech Bubble middle", "speech bubble Middle loud open", middle, True, SHOUT_IN_THE_MIDDLE),
    ):
        drawings = [bubble(tail_x, loud, wobble, room=room) for wobble in range(2 if loud else 3)]
        hold = 3 if loud else 6
        steps = [drawing for drawing in drawings for _ in range(hold)]
        frames += [(f"{calm_name}{i:04}", drawing) for i, drawing in enumerate(steps)]
        frames += [(f"{open_name}{i:04}", bubble(tail_x, loud, 0, size, room)) for i, size in enumerate(GROWTH)]
    return frames


# The portraits


HEIGHT = 620
BEHIND_BUBBLE = -93  # lifts a portrait until its lower edge hides there
TALK = 0.15, 0.8, 1.0, 0.45, 0.9, 0.3  # how far the mouth is open, two frames each


def write_portrait(name, side, shift, draw, stand, rest, mouth, expressions):
    """`expressions` are changes to the rest pose; `mouth` is the part that talks; `shift` moves it to the right."""
    moves, records = [], []
    for expression, changes in expressions.items():
        talking = [SimpleNamespace(**{**rest, **changes, mouth: gape}) for gape in TALK for _ in (0, 1)]
        silent = SimpleNamespace(**{**rest, **changes})
        moves.append(Move(expression, f"{name} {expression} loop", talking, drawn=tuple(range(0, len(talking), 2))))
        moves.append(Move(expression, f"{name} {expression} idle", [silent]))
        records.append({
            "anim": expression,
            "loop_name": moves[-2].frames, "loop_offsets": [0, 0],
            "idle_name": moves[-1].frames, "idle_offsets": [0, 0],
        })
    write_sheet("dialogue/" + name, draw_frames(draw, moves, stand))
    write_json(
        f"images/dialogue/{name}.json",
        {
            "image": name, "dialogue_pos": side, "position": [shift, BEHIND_BUBBLE], "scale": 1,
            "no_antialiasing": False, "animations": records,
        },
    )


def main():
    write_sheet("speech_bubble", bubble_frames())
    write_portrait(
        "bf", "right", -120, fox.draw_fox, Stand(600, HEIGHT, (310, 700), 1.62),
        {**fox.REST, "shadow": False, "tail": 150}, "mouth",
        {
            "talk": {}, "happy": dict(eyes="happy", tilt=5), "worried": dict(mood=-1, brow=-1, ears=30, tilt=-5),
            "angry": dict(brow=1, mood=-1, ears=12, head_y=6), "surprised": dict(eyes="wide", head_y=-10, ears=-8),
        },
    )
    write_portrait(
        "gf", "center", -90, owl.draw_bird, Stand(600, HEIGHT, (300, 590), 1.62), owl.REST, "beak",
        {"talk": dict(turn=0.2), "happy": dict(eyes="happy", tilt=-5), "bored": dict(lids=0.6, turn=-0.6, tilt=6)},
    )
    write_portrait(
        "dad", "left", -34, heron.draw_heron, Stand(760, HEIGHT, (330, 1080), 1.42),
        {**heron.REST, "tail": -60, "lamp_x": -30, "lamp_y": -300}, "open",
        {"talk": {}, "proud": dict(beak=-14, lid=0.7), "angry": dict(brow=-1, lid=0.2, beak=16, crest=-30)},
    )


if __name__ == "__main__":
    main()
