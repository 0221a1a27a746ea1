"""Movement: a pose is a set of numbers, eased between keys at 24 frames a second.

Loose parts (ears, tails, scarves) aren't keyed: `swing` lets them trail behind the part they hang on.
"""

import math
from contextlib import contextmanager
from types import SimpleNamespace


# Easing: how far the way between two keys is done, for a share of the time from 0 to 1


def soft(t):
    return t * t * (3 - 2 * t)


def quick(t):
    return 1 - (1 - t) ** 3


def heavy(t):
    return t**2.4


def movement(rest, length, keys):
    """Poses for `length` frames. A key is (frame, changes to the rest pose, easing into it).

    What a key doesn't name goes back to rest. Words (as an expression) change at once on the way.
    """
    stops = [(frame, {**rest, **changes}, easing) for frame, changes, easing in keys]
    return [SimpleNamespace(**_pose_at(stops, frame)) for frame in range(length)]


def _pose_at(stops, frame):
    before = stops[0]
    for stop in stops:
        if stop[0] > frame:
            share = stop[2]((frame - before[0]) / (stop[0] - before[0]))
            return {name: _between(value, stop[1][name], share) for name, value in before[1].items()}
        before = stop
    return dict(before[1])


def _between(start, end, share):
    if isinstance(start, (int, float)) and isinstance(end, (int, float)):
        return start + (end - start) * share
    return end if share > 0.3 else start


def past(rest, pose, amount):
    """The way from rest to `pose`, or beyond it: 1.2 is a fifth too far."""
    return {
        name: rest[name] + (value - rest[name]) * amount if isinstance(value, (int, float)) else value
        for name, value in pose.items()
    }


def swing(poses, part, driver, amount, stiffness=0.32, damping=0.3, before=None, loop=False):
    """Lets `part` trail behind `driver`, a function of the pose, like a weight on a spring.

    `before` is the pose that the movement starts from; a loop runs in first, so that its ends meet.
    """
    positions = [driver(pose) for pose in poses]
    offset = speed = 0.0
    last = driver(before) if before else positions[-1 if loop else 0]
    last_step = 0.0
    for lap in range(4 if loop else 1):
        offsets = []
        for position in positions:
            step = position - last
            speed += -(step - last_step) * amount - offset * stiffness
            speed *= 1 - damping
            offset += speed
            last, last_step = position, step
            offsets.append(offset)
    for pose, value in zip(poses, offsets):
        setattr(pose, part, getattr(pose, part) + value)


# Joints


@contextmanager
def joint(context, x, y, angle=0.0, scale_x=1.0, scale_y=1.0):
    """Draws what is inside the block around the pivot (x, y), turned and stretched."""
    context.save()
    context.translate(x, y)
    context.rotate(math.radians(angle))
    context.scale(scale_x, scale_y)
    yield
    context.restore()


def turned(point, angle, pivot=(0, 0)):
    """Where `point` goes when its part turns by `angle` degrees round `pivot`."""
    sine, cosine = math.sin(math.radians(angle)), math.cos(math.radians(angle))
    x, y = point[0] - pivot[0], point[1] - pivot[1]
    return pivot[0] + x * cosine - y * sine, pivot[1] + x * sine + y * cosine


def chain(start, angle, bends, lengths):
    """Points along a row of links. `angle` is the first link's direction, each bend turns the next."""
    points = [start]
    for bend, length in zip([0, *bends], lengths):
        angle += bend
        x, y = points[-1]
        points.append((x + math.cos(math.radians(angle)) * length, y + math.sin(math.radians(angle)) * length))
    return points


def elbow(shoulder, hand, bulge):
    """The middle of an arm from shoulder to hand, pushed out sideways by `bulge`."""
    x, y = hand[0] - shoulder[0], hand[1] - shoulder[1]
    length = math.hypot(x, y) or 1
    return (shoulder[0] + hand[0]) / 2 - y / length * bulge, (shoulder[1] + hand[1]) / 2 + x / length * bulge
