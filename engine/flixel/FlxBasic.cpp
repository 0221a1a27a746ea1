#include "flixel/FlxBasic.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"
#include "flixel/system/frontEnds/FrontEnds.h"

namespace flixel {

// What the enclosing groups hand down while they draw; null: the default draw targets.
static Array<Ref<FlxCamera>>& inherited() {
    static Array<Ref<FlxCamera>> cameras = nullptr;
    return cameras;
}

FlxBasic::DrawingOn::DrawingOn(const Array<Ref<FlxCamera>>& cameras) : before(inherited()) {
    if (!cameras.isNull()) inherited() = cameras;
}
FlxBasic::DrawingOn::~DrawingOn() { inherited() = before; }

const Array<Ref<FlxCamera>>& FlxBasic::drawnOn() const {
    if (!cameras_.isNull()) return cameras_;
    return inherited().isNull() ? FlxG::cameras->defaults : inherited();
}

Ref<FlxCamera> FlxBasic::get_camera() const { return cameras_.isNull() ? FlxG::camera : cameras_[0]; }

Ref<FlxCamera> FlxBasic::set_camera(Ref<FlxCamera> value) {
    cameras = value ? Array<Ref<FlxCamera>>{value} : Array<Ref<FlxCamera>>(nullptr);
    return value;
}

void FlxBasic::destroy() {
    exists = false;
    cameras_ = nullptr;
}

} // namespace flixel
