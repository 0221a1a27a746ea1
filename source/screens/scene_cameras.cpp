/*
 * Replaces the cameras with three new ones, added from back to front, and sends the next fade to
 * the front one.
 */
#include "screens/scene_cameras.h"

#include "screens/CustomFadeTransition.h"

void SceneCameras::open() const {
    for (Ref<FlxCamera>* camera : {&game, &hud, &other}) *camera = make<FlxCamera>();
    hud->bgColor = other->bgColor = FlxColor::TRANSPARENT;
    FlxG::cameras->reset(game);
    FlxG::cameras->add(hud, false);
    FlxG::cameras->add(other, false);
    FlxG::cameras->setDefaultDrawTarget(game, true);
    CustomFadeTransition::nextCamera = other;
}
