#include "screens/CustomFadeTransition.h"

#include "flixel/util/FlxGradient.h"

#include <algorithm>

CustomFadeTransition::CustomFadeTransition(double duration, bool isTransIn) : isTransIn(isTransIn) {
    // The default camera's zoom acts on the fade too: zoomed out, it has to be larger.
    const double zoom = std::clamp(FlxG::camera->zoom, 0.05, 1.0);
    const int width = wholeNumber(FlxG::width / zoom), height = wholeNumber(FlxG::height / zoom);
    constexpr int CLEAR = int(FlxColor::TRANSPARENT), BLACK = int(FlxColor::BLACK);

    // One column, stretched: painting the whole picture would hold up the frame of the key press.
    transGradient = add(FlxGradient::createGradientFlxSprite(
        1, height, isTransIn ? Array<int>{CLEAR, BLACK} : Array<int>{BLACK, CLEAR}));
    transGradient->setGraphicSize(width, height);
    transGradient->updateHitbox();
    transBlack = add(make<FlxSprite>());
    transBlack->makeGraphic(width, height + 400, BLACK);
    for (const Ref<FlxSprite>& sprite : {transGradient, transBlack}) {
        sprite->scrollFactor.set(0, 0);
        sprite->x = -(width - FlxG::width) / 2.0;
        if (nextCamera) sprite->cameras = {nextCamera};
    }
    nextCamera = nullptr;

    transGradient->y = isTransIn ? -transBlack->height : -transGradient->height;
    joinBlack();
    Function done = Function(this, [this] { this->isTransIn ? close() : void(finishCallback()); });
    const Ref<FlxTween> tween =
        FlxTween::tween(transGradient, {{"y", transGradient->height + 50}}, duration, {{"onComplete", done}});
    if (!isTransIn) leTween = tween;
}

void CustomFadeTransition::joinBlack() {
    transBlack->y = transGradient->y + (isTransIn ? transGradient->height : -transBlack->height);
}

void CustomFadeTransition::update(double elapsed) {
    joinBlack();
    MusicBeatSubstate::update(elapsed);
}

void CustomFadeTransition::destroy() {
    // A fade that something cut short still brings about its switch.
    if (const Ref<FlxTween> tween = std::exchange(leTween, nullptr)) {
        finishCallback();
        tween->cancel();
    }
    MusicBeatSubstate::destroy();
}
