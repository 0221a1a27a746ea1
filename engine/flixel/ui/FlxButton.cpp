#include "flixel/ui/FlxButton.h"

#include "flixel/FlxG.h"
#include "flixel/input/FlxMouse.h"

namespace flixel::ui {

static constexpr int WIDTH = 80, HEIGHT = 20;

// One cell for each status, side by side.
static Ref<openfl::display::BitmapData> drawFaces() {
    constexpr unsigned FACES[] = {0xFFDDE3F0, 0xFFFFFFFF, 0xFFAAB4CC};
    Ref<openfl::display::BitmapData> picture = make<openfl::display::BitmapData>(WIDTH * 3, HEIGHT);
    for (int i = 0; i < 3; ++i)
        picture->fillRect(make<openfl::geom::Rectangle>(i * WIDTH, 0, WIDTH, HEIGHT), FACES[i]);
    return picture;
}

FlxButton::FlxButton(double x, double y, String text, Function onClick)
    : FlxSprite(x, y), label(make<text::FlxText>(0, 0, WIDTH, text)), onClick(onClick) {
    loadGraphic(drawFaces(), true, WIDTH, HEIGHT);
    scrollFactor.set(0, 0);
    label->setFormat(nullptr, 8, 0xFF333333, "center");
    for (double y : {3, 3, 4}) labelOffsets.push(make<math::FlxPoint>(0, y));
}

void FlxButton::show(int newStatus) {
    status = newStatus;
    animation->frameIndex = newStatus;
}

void FlxButton::update(double elapsed) {
    FlxSprite::update(elapsed);
    const input::mouse::FlxMouse& mouse = *FlxG::mouse;
    bool isOver = visible && mouse.screenX >= x && mouse.screenX < x + width && mouse.screenY >= y &&
                  mouse.screenY < y + height;
    if (mouse.justPressed) holdsPress = isOver;
    bool isClicked = mouse.justReleased && holdsPress && isOver;
    if (!mouse.pressed) holdsPress = false;
    show(!isOver ? NORMAL : holdsPress ? PRESSED : HIGHLIGHT);
    if (isClicked) onClick();
}

void FlxButton::draw() {
    FlxSprite::draw();
    label->setPosition(x + labelOffsets[status]->x, y + labelOffsets[status]->y);
    label->scrollFactor.set(scrollFactor.x, scrollFactor.y);
    label->alpha = alpha;
    label->cameras = cameras;
    label->draw();
}

void FlxButton::destroy() {
    onClick = nullptr;
    label->destroy();
    FlxSprite::destroy();
}

} // namespace flixel::ui
