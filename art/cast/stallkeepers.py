"""Walrus and puffin, side by side: two stalls, one opinion. They sing in turn, the other one dances.

Wide pictures take much memory: these two get fewer than a singer alone.
"""

from types import SimpleNamespace

from cast import puffin, walrus
from figure import Move
from rig import joint
from singer import draw_singer
from singer_moves import singer_moves

SING_DRAWN = 0, 1, 5
IDLE_DRAWN = 0, 1, 3, 7, 10, 14
HEY_DRAWN = 0, 3, 5, 8, 11


def draw(context, pose):
    with joint(context, -130, -26):
        draw_singer(context, pose.walrus, walrus.SINGER)
    with joint(context, 214, 8):
        draw_singer(context, pose.puffin, puffin.SINGER)


def moves():
    walrus_moves, puffin_moves = ({move.name: move for move in singer_moves(who.SINGER)} for who in (walrus, puffin))

    def together(name, frames, walrus_does, puffin_does, drawn):
        pairs = zip(walrus_moves[walrus_does].poses, puffin_moves[puffin_does].poses)
        poses = [SimpleNamespace(walrus=one, puffin=other) for one, other in pairs]
        return Move(name, frames, poses, drawn=drawn)

    sides = "singLEFT", "singDOWN", "singUP", "singRIGHT"
    return [
        together("idle", "idle", "idle", "idle", IDLE_DRAWN),
        *(together(side, "walrus " + side, side, "idle", SING_DRAWN) for side in sides),
        *(together(side + "-alt", "puffin " + side, "idle", side, SING_DRAWN) for side in sides),
        together("hey", "hey", "hey", "hey", HEY_DRAWN),
    ]
