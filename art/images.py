"""Cairo surfaces as PIL images."""

import cairo
import numpy
from PIL import Image

SUPERSAMPLE = 2


def as_image(picture):
    """A straight-alpha PIL image from a Canvas (shrunk to its size), a cairo surface or a PIL image."""
    if isinstance(picture, Image.Image):
        return picture.convert("RGBA")
    if isinstance(picture, cairo.ImageSurface):
        return _straighten(_pixels(picture))
    pixels = _pixels(picture.surface)
    height, width = pixels.shape[0] // SUPERSAMPLE, pixels.shape[1] // SUPERSAMPLE
    blocks = pixels.reshape(height, SUPERSAMPLE, width, SUPERSAMPLE, 4)
    return _straighten(blocks.mean(axis=(1, 3)))


def _pixels(surface):
    surface.flush()
    rows = numpy.frombuffer(surface.get_data(), numpy.uint8).reshape(surface.get_height(), surface.get_stride())
    return rows[:, :surface.get_width() * 4].reshape(surface.get_height(), surface.get_width(), 4).astype(numpy.float32)


def _straighten(premultiplied):
    """BGRA with colours multiplied by alpha, as cairo keeps them, to RGBA without."""
    alpha = premultiplied[:, :, 3:]
    colours = premultiplied[:, :, 2::-1] * 255 / numpy.maximum(alpha, 1)
    straight = numpy.concatenate([numpy.clip(colours, 0, 255), alpha], axis=2)
    return Image.fromarray(numpy.round(straight).astype(numpy.uint8), "RGBA")
