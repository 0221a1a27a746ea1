/*
 * Base for clickable sprites: gives them a box, reports them to the input focus as they are drawn,
 * and paints their parts at the window's resolution. update() stamps the frame number, and draw()
 * announces the widget to FlxG::focus just when that stamp is current, so update() has to run
 * earlier in the same frame. The paint() overloads for parts and signs fetch a picture of fitting
 * pixel size and pass it to the one that builds the quad.
 */
#include "flixel/ui/Widget.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/input/InputFocus.h"
#include "platform/numbers.h"

#include <cmath>

namespace flixel::ui {

Widget::Widget(double x, double y, double width, double height) : FlxSprite(x, y) {
    resizeBox(width, height);
    scrollFactor.set(0, 0);
}

void Widget::resizeBox(double newWidth, double newHeight) {
    // The frame is whole, while width and height keep the fraction that isAt() tests against.
    frameWidth = wholeNumber(newWidth), frameHeight = wholeNumber(newHeight);
    width = newWidth;
    height = newHeight;
    centerOrigin();
    reach = -1;
}

bool Widget::isUnderPointer() const { return FlxG::focus->isOver(*this); }
bool Widget::isHeld() const { return FlxG::focus->isHolding(*this); }

void Widget::update(double elapsed) {
    FlxSprite::update(elapsed);
    updatedIn = FlxGame::frameNumber;
}

bool Widget::isUpdated() const { return updatedIn == FlxGame::frameNumber; }

void Widget::draw() {
    if (isUpdated()) forEachCamera([this](FlxCamera& camera) { FlxG::focus->shows(*this, camera); });
    FlxSprite::draw();
}

void Widget::drawInside(FlxSprite& inner, double left, double top) {
    DrawingOn narrowed(cameras_);
    // Set anew at each draw, so a position given to `inner` elsewhere doesn't last. Alpha
    // multiplies: 0.5 in a group at 0.5 gives 0.25.
    inner.setPosition(x + left, y + top);
    inner.scrollFactor = scrollFactor;
    inner.groupAlpha = float(alpha_ * groupAlpha);
    inner.draw();
}

// The picture has one pixel for each of the window, so that lines are sharp at any size.
void Widget::paint(FlxCamera& camera, const platform::TextureRef& picture, double left, double top,
                   double width, double height, util::FlxColor tint) {
    platform::Quad quad = look();
    quad.multiplier.red *= float(tint.red) / 255;
    quad.multiplier.green *= float(tint.green) / 255;
    quad.multiplier.blue *= float(tint.blue) / 255;
    quad.texture = picture.get();
    quad.source = {0, 0, float(picture->width()), float(picture->height())};
    quad.smooth = true;
    quad.matrix = platform::combine(
        {float(width / picture->width()), 0, 0, float(height / picture->height()), float(left), float(top)},
        placement(camera, frameWidth, frameHeight));
    const float window = float(FlxG::game->scale());
    // Snaps to window pixels unless the widget is turned: at scale 1.5, 10.3 makes 15.45, then 15,
    // and goes back to 10.
    if (quad.matrix.b == 0) {
        quad.matrix.tx = std::round(quad.matrix.tx * window) / window;
        quad.matrix.ty = std::round(quad.matrix.ty * window) / window;
    }
    camera.drawQuad(quad);
}

// Of the window, for a length of the game. A picture never has more of them than the window.
static int pixelsFor(double length, int ofWindow) {
    // The sign is dropped because a scale can be negative: a length of -80 at 1.5 gives 120
    // pixels.
    return platform::wholeWithin(0, std::round(std::abs(length) * FlxG::game->scale()), ofWindow);
}

void Widget::paint(FlxCamera& camera, Part part, double left, double top, double width, double height,
                   util::FlxColor tint) {
    if (part == Part::None) return;
    const int columns = pixelsFor(width * scale.x, FlxG::stage->stageWidth),
              rows = pixelsFor(height * scale.y, FlxG::stage->stageHeight);
    paint(camera, paintedPart(part, columns, rows, FlxG::game->scale()), left, top, width, height, tint);
}

void Widget::paint(FlxCamera& camera, Sign sign, double left, double top, double size,
                   util::FlxColor colour) {
    paint(camera, paintedSign(sign, pixelsFor(size, FlxG::stage->stageHeight)), left, top, size, size,
          colour);
}

} // namespace flixel::ui
