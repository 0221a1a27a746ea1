"""Cairo surfaces as PIL images."""

import cairo
import numpy
from PIL import Image, ImageChops
from scipy import ndimage

import palette

SUPERSAMPLE = 2
SHADOW = 100  # what lets more light through than this has no outline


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
    return (
        rows[:, : surface.get_width() * 4].reshape(surface.get_height(), surface.get_width(), 4).astype(numpy.float32)
    )


def _straighten(premultiplied):
    """BGRA with colours multiplied by alpha, as cairo keeps them, to RGBA without."""
    alpha = premultiplied[:, :, 3:]
    colours = premultiplied[:, :, 2::-1] * 255 / numpy.maximum(alpha, 1)
    straight = numpy.concatenate([numpy.clip(colours, 0, 255), alpha], axis=2)
    return Image.fromarray(numpy.round(straight).astype(numpy.uint8), "RGBA")


def paled(image, colour=palette.NIGHT_LIGHT, amount=0.34):
    """The picture as if a cold light fell on it: what goes wrong is seen at once."""
    tint = Image.blend(image.convert("RGB"), Image.new("RGB", image.size, colour), amount)
    tint.putalpha(image.getchannel("A"))
    return tint


def lit(image, colour):
    """The picture in a light of this colour."""
    light = ImageChops.multiply(image.convert("RGB"), Image.new("RGB", image.size, colour))
    light.putalpha(image.getchannel("A"))
    return light


def black_inked(image):
    """The picture with outlines in pure black, which the character editor doesn't take for the colour of an icon."""
    pixels = numpy.array(image.convert("RGBA"))
    ink = numpy.array([int(palette.INK[i : i + 2], 16) for i in (1, 3, 5)])
    pixels[(abs(pixels[:, :, :3].astype(int) - ink) <= 1).all(axis=2), :3] = 0
    return Image.fromarray(pixels)


def rimmed(image, colour, width):
    """The picture with a line of even width all around it; shadows and glow get none."""
    reach = numpy.arange(-width, width + 1)
    disc = reach[:, None] ** 2 + reach[None, :] ** 2 <= (width + 0.3) ** 2
    solid = (numpy.asarray(image.getchannel("A"), float) - SHADOW).clip(0) * 255 / (255 - SHADOW)
    alpha = ndimage.grey_dilation(solid.astype(numpy.uint8), footprint=disc)
    rim = Image.new("RGBA", image.size, colour)
    rim.putalpha(Image.fromarray(alpha))
    return Image.alpha_composite(rim, image)
