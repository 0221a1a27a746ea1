/*
 * Lets an object's single camera be read and written through its list of cameras, with the default
 * camera standing in where there is no list, and provides its debug text and its end.
 */
#include "flixel/FlxBasic.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/util/FlxStringUtil.h"

namespace flixel {

Ref<FlxCamera> FlxBasic::get_camera() const { return cameras_.isNull() ? FlxG::camera : cameras_[0]; }

Ref<FlxCamera> FlxBasic::set_camera(Ref<FlxCamera> value) {
    // A null camera takes the list away, so that the inherited one counts again.
    cameras = value ? Array<Ref<FlxCamera>>{value} : Array<Ref<FlxCamera>>(nullptr);
    return value;
}

String FlxBasic::toString() const {
    return util::FlxStringUtil::getDebugString(
        {{"active", active}, {"visible", visible}, {"alive", alive}, {"exists", exists}});
}

void FlxBasic::destroy() {
    exists = false;
    cameras_ = nullptr;
}

} // namespace flixel
