/*
 * Draws a box of any size, either as a part of the kit or from a picture cut into three columns
 * and three rows. Without a frame drawOn() paints `part`, with fewer than four slices it leaves
 * the picture to Widget, and otherwise it draws up to nine quads.
 */
#include "flixel/addons/ui/FlxUI9SliceSprite.h"

#include "flixel/FlxCamera.h"

namespace flixel::addons::ui {

using flixel::ui::Part;

FlxUI9SliceSprite::FlxUI9SliceSprite(double x, double y, Value picture, Ref<openfl::geom::Rectangle> size,
                                     Array<int> slices)
    : Widget(x, y, 0, 0), slices(slices) {
    if (!picture.isNull()) loadGraphic(picture);
    if (size) resize(size->width, size->height);
}

FlxUI9SliceSprite::FlxUI9SliceSprite(double x, double y, double width, double height, Part part)
    : Widget(x, y, width, height), part(part), slices(nullptr) {}

void FlxUI9SliceSprite::drawOn(FlxCamera& camera) {
    if (!frame_) return paint(camera, part, 0, 0, frameWidth, frameHeight);
    if (slices.isNull() || slices.length < 4) return Widget::drawOn(camera);

    struct Cuts {
        double at[4];
    };
    const double pictureWidth = frame_->sourceSize.x, pictureHeight = frame_->sourceSize.y;
    // The borders of the three strips in the picture: slices {4, 4, 12, 12} of a picture 16 pixels
    // wide give 0, 4, 12, 16.
    const Cuts fromX{0, double(slices[0]), double(slices[2]), pictureWidth},
        fromY{0, double(slices[1]), double(slices[3]), pictureHeight};
    // The outer strips keep their size and the middle takes the rest: with those cuts and a
    // frameWidth of 100 the borders are 0, 4, 96, 100.
    const Cuts toX{0, fromX.at[1], frameWidth - (pictureWidth - fromX.at[2]), double(frameWidth)},
        toY{0, fromY.at[1], frameHeight - (pictureHeight - fromY.at[2]), double(frameHeight)};
    platform::Quad quad = look();
    graphic_->bitmap->dress(quad);
    const platform::Matrix place = placement(camera, frameWidth, frameHeight);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const double width = fromX.at[column + 1] - fromX.at[column],
                         height = fromY.at[row + 1] - fromY.at[row];
            // Cuts that coincide leave an empty strip, and the scale below would divide by its
            // size.
            if (width <= 0 || height <= 0) continue;
            quad.source = {float(fromX.at[column]), float(fromY.at[row]), float(width), float(height)};
            quad.matrix = platform::combine({float((toX.at[column + 1] - toX.at[column]) / width), 0, 0,
                                             float((toY.at[row + 1] - toY.at[row]) / height),
                                             float(toX.at[column]), float(toY.at[row])},
                                            place);
            camera.drawQuad(quad);
        }
}

} // namespace flixel::addons::ui
