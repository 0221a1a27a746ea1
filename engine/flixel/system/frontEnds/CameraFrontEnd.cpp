/*
 * Keeps the cameras in drawing order next to the subset that objects draw to by default, and takes
 * both through a frame. Additions end up in insert, which also settles the default membership,
 * while remove clears a camera out of both lists. In drawing, startDrawing publishes the default
 * cameras and collects the showing ones, and show later hands the pictures to the renderer.
 */
#include "flixel/FlxG.h"
#include "flixel/system/frontEnds/FrontEnds.h"

#include <algorithm>

namespace flixel::system::frontEnds {

Ref<FlxCamera> CameraFrontEnd::add(Ref<FlxCamera> camera, bool defaultDrawTarget) {
    return insert(camera, list.length, defaultDrawTarget);
}

Ref<FlxCamera> CameraFrontEnd::insert(Ref<FlxCamera> camera, int position, bool defaultDrawTarget) {
    if (!camera) return camera;
    // Taken out first, so a camera that is already listed moves instead of appearing twice. The
    // position counts in the shortened list: with A, B, C, inserting A at 2 gives B, C, A.
    list.remove(camera);
    list.insert(std::clamp(position, 0, int(list.length)), camera);
    setDefaultDrawTarget(camera, defaultDrawTarget);
    return camera;
}

void CameraFrontEnd::remove(Ref<FlxCamera> camera, bool destroy) {
    if (!camera || !list.remove(camera)) return;
    defaults.remove(camera);
    if (destroy) camera->destroy();
}

void CameraFrontEnd::reset(Ref<FlxCamera> camera) {
    if (!camera) camera = make<FlxCamera>();
    // Walks a copy because remove changes the list. A given camera that is listed already survives
    // this loop, and add then makes it a default target again.
    for (const Ref<FlxCamera>& old : list.copy())
        if (old != camera) remove(old);
    FlxG::camera = camera;
    add(camera);
}

void CameraFrontEnd::setDefaultDrawTarget(Ref<FlxCamera> camera, bool value) {
    if (!value) defaults.remove(camera);
    else if (camera && !defaults.contains(camera)) defaults.push(camera);
}

void CameraFrontEnd::update(double elapsed) {
    for (const Value& entry : ListWalk(list)) {
        FlxCamera* camera = objectAs<FlxCamera>(entry);
        if (camera && camera->exists && camera->active) camera->update(elapsed);
    }
}

void CameraFrontEnd::startDrawing() {
    FlxBasic::inherited = defaults.getBody();
    FlxBasic::showing.clear();
    for (const Ref<FlxCamera>& camera : list) {
        if (!camera || !camera->exists) continue;
        camera->startDrawing();
        if (camera->visible && camera->alpha > 0 && camera->zoom != 0)
            FlxBasic::showing.push_back({camera.get(), camera.get()});
    }
}

void CameraFrontEnd::show(platform::Renderer& renderer) {
    for (const Ref<FlxCamera>& camera : list)
        if (camera && camera->exists && camera->visible && camera->alpha > 0) camera->show(renderer);
}

} // namespace flixel::system::frontEnds
