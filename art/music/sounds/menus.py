"""Menus, options and editors."""

import numpy as np

from foley import in_room, played, slide, struck, tick
from singers import colour, sing
from studio import stereo


def hummed(pitch, syllable):
    """The owl sings one arrow."""
    return stereo(colour("gf", sing("gf", pitch, 0.16, syllable)))


SOUNDS = {
    "scrollMenu": lambda: in_room(played(0.28, (0, "marimba", 81, 0.1, 0.8)) + struck(0.28, (0, "rim", 0.35)), 0.2),
    "confirmMenu": lambda: in_room(played(
        1.5, (0, "accordion", 69, 0.1, 0.9), (0.11, "accordion", 74, 0.1, 0.9), (0.22, "accordion", 78, 0.5, 1.0),
        (0.22, "accordion", 81, 0.5, 0.8), (0.22, "ship_bell", 86, 1.2, 0.9), (0, "bass", 38, 0.2, 0.9),
        (0.22, "bass", 50, 0.5, 0.9)) + struck(1.5, (0.22, "tambourine", 0.9)), 0.35),
    "cancelMenu": lambda: in_room(played(0.6, (0, "marimba", 76, 0.1, 0.8), (0.09, "marimba", 69, 0.2, 0.7),
                                         (0.09, "bass", 45, 0.1, 0.5)), 0.3),
    "volumeUp": lambda: played(0.3, (0, "owl", 76, 0.07, 1.0), (0.08, "owl", 81, 0.1, 1.0)),
    "volumeDown": lambda: played(0.3, (0, "owl", 76, 0.07, 1.0), (0.08, "owl", 71, 0.1, 1.0)),
    "hitsounds/vorp": lambda: stereo(slide(0.08, 280, 1250, 28)),
    "hitsounds/tessalune": lambda: tick(
        lambda t: np.sin(2 * np.pi * 2637 * t) + 0.5 * np.sin(2 * np.pi * 5919 * t), 55, 0.2),
    "hitsounds/quarvell": lambda: tick(lambda t: np.sin(2 * np.pi * 880 * t * np.exp(-t * 4)), 75, 0.6, 900),
    "hitsounds/zeb!rundo": lambda: tick(lambda t: np.sign(np.sin(2 * np.pi * 410 * t)) * 0.4, 60, 1.2, 2500),
    "hitsound": lambda: tick(lambda t: np.sin(2 * np.pi * 1320 * t), 60, 0.5),
    "Metronome_Tick": lambda: tick(lambda t: np.sin(2 * np.pi * 1760 * t) + np.sin(2 * np.pi * 2637 * t), 70, 0.3),
    "GF_1": lambda: hummed(69, "du"),
    "GF_2": lambda: hummed(65, "ho"),
    "GF_3": lambda: hummed(77, "da"),
    "GF_4": lambda: hummed(72, "hu"),
    "dialogue": lambda: struck(0.06, (0, "rim", 0.6)),
    "dialogueClose": lambda: played(0.25, (0, "marimba", 72, 0.1, 0.8), (0.06, "marimba", 79, 0.1, 0.8)),
}
