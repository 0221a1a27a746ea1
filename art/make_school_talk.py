#!/usr/bin/python3
"""Draws what the school's people talk in: boxes, portraits, and the hero who breaks before the last song."""

import random
from types import SimpleNamespace

import cairo

import fox
import singer
from cast import glitch, hero
from kit import box, circle, fill, paint, polygon
from palette import (
    AMBER, AMBER_DARK, AMBER_LIGHT, BLUE_DARK, CREAM, CREAM_DARK, CREAM_LIGHT, GREEN, GREEN_DARK, INK, NIGHT,
    NIGHT_DARK, NIGHT_LIGHT, PURPLE_DARK, RED, RED_DARK,
)
from pixel_clothes import FOX
from pixels import BLOSSOM, BLOSSOM_DARK, BLOSSOM_LIGHT, PixelCanvas, recoloured, rimmed
from rig import joint
from sheets import save_picture, write_sheet
from singer import draw_singer

SCREEN = 237, 125  # as the talk's pixels are a little smaller than the stage's
PANEL = 30, 74, 186, 46  # room for three lines


def _panel(context, ground, frame, size=1.0):
    """It opens from its middle."""
    x, y, width, height = PANEL
    tall = max(round(height * size / 2) * 2, 6)
    top = y + (height - tall) // 2
    fill(context, box(x, top, width, tall, 0), INK)
    fill(context, box(x - 1, top + 1, width + 2, tall - 2, 0), INK)
    fill(context, box(x, top + 1, width, tall - 2, 0), frame)
    if tall > 8:
        fill(context, box(x + 2, top + 3, width - 4, tall - 6, 0), INK)
        fill(context, box(x + 3, top + 4, width - 6, tall - 8, 0), ground)
    return top, tall


def calm_box(size):
    canvas = PixelCanvas(*SCREEN)
    context = canvas.context
    top, tall = _panel(context, CREAM, BLUE_DARK, size)
    if size == 1:
        fill(context, box(PANEL[0] + 3, top + tall - 6, PANEL[2] - 6, 2, 0), CREAM_DARK)
        for x in (PANEL[0] + 2, PANEL[0] + PANEL[2] - 2):
            for y in (top + 2, top + tall - 2):
                _flower(context, x, y)
    return canvas.image()


def _flower(context, x, y):
    petals = ((-3, -1), (3, -1), (0, -3), (-2, 3), (2, 3))
    for a, b in petals:
        fill(context, circle(x + a, y + b, 3.4), INK)
    for a, b in petals:
        fill(context, circle(x + a, y + b, 2.4), BLOSSOM_LIGHT)
    fill(context, box(x - 1, y - 1, 2, 2, 0), BLOSSOM_DARK)


def cross_box(size):
    """All spikes, and behind it the hero, who is beside himself."""
    canvas = PixelCanvas(*SCREEN)
    context = canvas.context
    _hero(context, hero.CROSS, 62, round(168 + 60 * (1 - size)), 0.235, mouth=0.8)
    _hide_below(context, PANEL[1] + 20)
    x, y, width, height = PANEL
    middle, tall = y + height / 2, height * size / 2
    edge = []
    for i in range(24):
        edge.append((x - 2 + (width + 4) * i / 24, middle - tall - (4 if i % 2 else -2)))
    edge += [(x + width + 6, middle - tall / 3), (x + width, middle), (x + width + 6, middle + tall / 2)]
    for i in range(24, 0, -1):
        edge.append((x - 2 + (width + 4) * i / 24, middle + tall - (2 if i % 2 else -2)))
    edge += [(x - 6, middle + tall / 2), (x, middle), (x - 6, middle - tall / 3)]
    paint(context, polygon(edge, 0), RED, RED_DARK, (-1, -2), 1)
    fill(context, box(x + 3, middle - tall + 4, width - 6, max(2 * tall - 8, 1), 0), CREAM)
    return canvas.image()


def evil_box(size):
    canvas = PixelCanvas(*SCREEN)
    context = canvas.context
    _panel(context, NIGHT_DARK, GREEN_DARK, size)
    chance = random.Random(round(size * 100))
    for _ in range(round(26 * size)):  # the frame leaks too
        x = PANEL[0] + chance.randrange(0, PANEL[2] - 8, 4)
        y = PANEL[1] + chance.choice((-4, 0, PANEL[3] - 4, PANEL[3]))
        fill(context, box(x, y, chance.choice((4, 8)), 4, 0), chance.choice((GREEN, GREEN_DARK, PURPLE_DARK, INK)))
    return canvas.image()


def _hide_below(context, y):
    """The box covers the rest, but not all of it."""
    context.save()
    context.set_operator(cairo.OPERATOR_CLEAR)
    fill(context, box(0, y, SCREEN[0], SCREEN[1], 0), INK)
    context.restore()


def _hero(context, role, x, ground, scale, **mood):
    pose = SimpleNamespace(**{**singer.REST, **role.poses["rest"], **mood})
    with joint(context, x, ground, 0, scale, scale):
        draw_singer(context, pose, role)


def hero_portrait(context, shift):
    _hero(context, hero.HERO, 64 - shift, 174, 0.27)
    _hide_below(context, PANEL[1] + 20)


def fox_portrait(context, shift):
    pose = SimpleNamespace(**{**fox.REST, "eyes": "open"})
    with joint(context, 162 + shift, 124, 0, 0.3, 0.3):
        fox.draw_fox(context, pose, FOX)
    _hide_below(context, PANEL[1] + 2)


def entering(name, draw):
    """From the side, and a pixel too far."""
    frames = []
    for number, shift in enumerate((60, 30, 10, -3, -1, 0)):
        canvas = PixelCanvas(*SCREEN)
        draw(canvas.context, shift)
        frames.append((f"{name}{number:04}", canvas.image(), (0, 0, *SCREEN)))
    return frames


def opening(name, draw, sizes):
    return [(f"{name}{number:04}", draw(size), (0, 0, *SCREEN)) for number, size in enumerate(sizes)]


def pointer():
    canvas = PixelCanvas(15, 15)
    paint(canvas.context, polygon([(2, 3), (13, 3), (7.5, 12)], 0), AMBER, AMBER_DARK, (-1, -2), 1)
    fill(canvas.context, box(4, 4, 6, 1, 0), AMBER_LIGHT)
    return canvas.image()


def bug_face():
    canvas = PixelCanvas(60, 60)
    pose = SimpleNamespace(**{**singer.REST, "turn": 0, "mouth": 0.8})
    with joint(canvas.context, 30, 36, 0, 0.24, 0.24):
        glitch.head(canvas.context, pose)
    return glitch.broken_rows(canvas.image(), 4)


BREAKDOWN, BREAKDOWN_STEPS, BREAKDOWN_HOLD = (132, 118), 18, 5  # all is white when it ends


def breakdown():
    """He holds his last note, hangs on it, and there is something else behind him."""
    frames = []
    for step in range(BREAKDOWN_STEPS):
        canvas = PixelCanvas(*BREAKDOWN)
        role = hero.HERO if step < 5 else hero.CROSS
        _hero(canvas.context, role, 62 + step % 2, 196, 0.28, mouth=0.6 + 0.4 * (step % 2), lids=0, tilt=-8)
        picture = canvas.image()
        for number in range(max(0, step - 3)):
            picture = glitch.broken_rows(picture, step * 20 + number)
        if step > 8 and step % 3 or step > 12:
            picture = recoloured(picture, INFECTED)
        picture = rimmed(picture, INK)
        frames += [
            (f"Senpai Pre Explosion{step * BREAKDOWN_HOLD + i:04}", picture, (0, 0, *BREAKDOWN))
            for i in range(BREAKDOWN_HOLD)
        ]
    return frames


INFECTED = {
    CREAM_LIGHT: GREEN, CREAM_DARK: GREEN_DARK, AMBER_LIGHT: PURPLE_DARK, AMBER: NIGHT, BLOSSOM_LIGHT: RED,
    BLUE_DARK: NIGHT_DARK, NIGHT_LIGHT: BLOSSOM_DARK, BLOSSOM: RED_DARK,
}


def main():
    quick, slow = (0.1, 0.5, 0.9, 1.0, 1.0), (0.1, 0.1, 0.3, 0.2, 0.5, 0.4, 0.7, 0.6, 0.9, 0.8, 1.0, 1.0)
    write_sheet("weeb/pixelUI/dialogueBox-pixel", opening("Text Box Appear instance 1", calm_box, quick))
    write_sheet(
        "weeb/pixelUI/dialogueBox-senpaiMad", opening("SENPAI ANGRY IMPACT SPEECH instance 1", cross_box, quick)
    )
    write_sheet("weeb/pixelUI/dialogueBox-evil", opening("Spirit Textbox spawn instance 1", evil_box, slow))
    write_sheet("weeb/senpaiPortrait", entering("Senpai Portrait Enter", hero_portrait))
    write_sheet("weeb/bfPortrait", entering("Boyfriend portrait enter", fox_portrait))
    write_sheet("weeb/senpaiCrazy", breakdown())
    save_picture("weeb/pixelUI/hand_textbox.png", pointer())
    save_picture("weeb/spiritFaceForward.png", bug_face())


if __name__ == "__main__":
    main()
