"""The planes of each stage: where the game puts every picture, and how far it moves with the camera.

Painters draw all planes in one world, as the camera sees it from the middle of the stage:

    canvas = canvas_of("mall", "christmas/bgWalls")   # (640, 360) is the middle of a screen, if nobody moved
    paint(canvas.context, box(0, 700, 300, 100), AMBER)
"""

from dataclasses import dataclass

from kit import Canvas


@dataclass(frozen=True)
class Plane:
    """`key` below `assets/images`; `frames` begin the names of a sheet's frames; size and place in pixels."""

    key: str
    size: tuple
    place: tuple
    scroll: tuple = (1, 1)
    scale: float = 1
    frames: str = ""
    mirrored: bool = False
    before_figures: bool = False


@dataclass(frozen=True)
class Scenery:
    """`middle` is how far the camera has moved when it looks between both singers. Planes from back to front.

    `origin` moves the whole composition, when the singers have found a better place.
    """

    middle: tuple
    planes: tuple
    origin: tuple = (0, 0)


def even(factor):
    return factor, factor


SCENERIES = {
    "stage": Scenery(
        (-100, 30),
        (
            Plane("stageback", (2300, 1200), (-600, -200), even(0.9)),
            Plane("stagefront", (2150, 530), (-650, 600), even(0.9), 1.1),
            Plane("stage_light", (390, 400), (-125, -100), even(0.9), 1.1),
            Plane("stage_light", (390, 400), (1225, -100), even(0.9), 1.1, mirrored=True),
            Plane("stagecurtains", (2640, 1640), (-500, -300), even(1.3), 0.9),
        ),
    ),
    "mall": Scenery(
        (-100, 40),
        (
            Plane("christmas/bgWalls", (3150, 1900), (-1000, -500), even(0.2), 0.8),
            Plane("christmas/upperBop", (2200, 480), (-240, -90), even(0.33), 0.85, "Upper Crowd Bob"),
            Plane("christmas/bgEscalator", (2950, 1820), (-1100, -600), even(0.3), 0.9),
            Plane("christmas/christmasTree", (560, 1080), (370, -250), even(0.4)),
            Plane("christmas/bottomBop", (1950, 650), (-300, 140), even(0.9), 1, "Bottom Level Boppers Idle"),
            Plane("christmas/fgSnow", (2300, 540), (-600, 700)),
            Plane("christmas/santa", (550, 760), (-840, 150), even(1), 1, "santa idle in fear"),
        ),
    ),
    "mallEvil": Scenery(
        (200, 145),
        (
            Plane("christmas/evilBG", (2400, 1900), (-400, -500), even(0.2), 0.8),
            Plane("christmas/evilTree", (760, 1200), (300, -300), even(0.2)),
            Plane("christmas/evilSnow", (2100, 500), (-200, 700)),
        ),
        origin=(170, 0),
    ),
    "spooky": Scenery((200, 145), (Plane("halloween_bg", (2040, 1290), (-200, -100), even(1), 1, "halloweem bg0"),)),
    "philly": Scenery(
        (318, 145),
        (
            Plane("philly/sky", (1520, 900), (-100, 0), even(0.1)),
            Plane("philly/city", (1780, 960), (-10, 0), even(0.3), 0.85),
            Plane("philly/window", (1780, 960), (-10, 0), even(0.3), 0.85),
            Plane("philly/behindTrain", (1920, 760), (-40, 50)),
            Plane("philly/street", (1920, 1060), (-40, 50)),
        ),
    ),
    "limo": Scenery(
        (138, 145),
        (
            Plane("limo/limoSunset", (1550, 1110), (-120, -50), even(0.1)),
            Plane("limo/bgLimo", (2080, 320), (-150, 480), even(0.4), 1, "background limo pink"),
            *(
                Plane("limo/limoDancer", (350, 430), (130 + 370 * i, 80), even(0.4), 1, "bg dancer sketch PINK")
                for i in range(5)
            ),
            Plane("limo/limoDrive", (1840, 640), (-120, 550), even(1), 1, "Limo stage"),
        ),
    ),
    "tank": Scenery(
        (20, 145),
        (
            Plane("tankSky", (1850, 1400), (-400, -400), even(0)),
            Plane("tankMountains", (1450, 850), (-300, -20), even(0.2), 1.2),
            Plane("tankBuildings", (1500, 900), (-200, 0), even(0.3), 1.1),
            Plane("tankRuins", (1500, 900), (-200, 0), even(0.35), 1.1),
            Plane("smokeLeft", (420, 760), (-200, -100), even(0.4), 1, "SmokeBlurLeft"),
            Plane("smokeRight", (420, 760), (1100, -100), even(0.4), 1, "SmokeRight"),
            Plane("tankWatchtower", (420, 760), (100, 50), even(0.5), 1, "watchtower gradient color"),
            Plane("tankGround", (1900, 1150), (-420, -150), even(1), 1.15),
            Plane("tank0", (460, 500), (-500, 650), (1.7, 1.5), 1, "fg", before_figures=True),
            Plane("tank1", (460, 600), (-300, 750), (2, 0.2), 1, "fg", before_figures=True),
            Plane("tank2", (460, 400), (450, 940), even(1.5), 1, "foreground", before_figures=True),
            Plane("tank4", (460, 500), (1300, 900), even(1.5), 1, "fg", before_figures=True),
            Plane("tank5", (460, 600), (1620, 700), even(1.5), 1, "fg", before_figures=True),
        ),
    ),
}


def plane_of(stage, key):
    return next(plane for plane in SCENERIES[stage].planes if plane.key == key)


def canvas_of(stage, key):
    """An empty picture for a plane. What is drawn at a point of the world is seen there from the stage's middle."""
    plane, middle, origin = plane_of(stage, key), SCENERIES[stage].middle, SCENERIES[stage].origin
    canvas = Canvas(*plane.size)
    canvas.context.scale(1 / plane.scale, 1 / plane.scale)
    canvas.context.translate(
        *(
            start - place - moved * (1 - scroll)
            for start, place, moved, scroll in zip(origin, plane.place, middle, plane.scroll)
        )
    )
    return canvas
