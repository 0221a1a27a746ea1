#pragma once

#include "flixel/FlxCamera.h"
#include "flixel/graphics/FlxGraphic.h"
#include "flixel/util/FlxSignal.h"

namespace flixel::system::frontEnds {

class CameraFrontEnd : public Object {
  public:
    Array<Ref<FlxCamera>> list;            // drawing order, the last on top
    HIDDEN Array<Ref<FlxCamera>> defaults; // where objects without a camera list are drawn

    Ref<FlxCamera> add(Ref<FlxCamera> camera, bool defaultDrawTarget = true);
    Ref<FlxCamera> insert(Ref<FlxCamera> camera, int position, bool defaultDrawTarget = true);
    void remove(Ref<FlxCamera> camera, bool destroy = true);
    void reset(Ref<FlxCamera> camera = nullptr); // the only camera from now on
    void setDefaultDrawTarget(Ref<FlxCamera> camera, bool value);
    void update(double elapsed);
    HIDDEN void startDrawing();                     // forgets the last frame's picture
    HIDDEN void show(platform::Renderer& renderer); // puts all pictures together, in list order
};

// All pictures under their keys. The game destroys what it doesn't track itself whenever it clears memory, so
// pictures of the engine must not live here.
class BitmapFrontEnd : public Object {
  public:
    Map<String, Ref<graphics::FlxGraphic>> _cache;
    // `source`: a graphic, a bitmap or an asset id. What the key
    // holds already is given; null when loading fails.
    Ref<graphics::FlxGraphic> add(Value source, bool unique = false, String key = nullptr);
    Ref<graphics::FlxGraphic> get(String key) const { return _cache.get(key); }
    bool checkCache(String key) const { return _cache.exists(key); }
    Ref<graphics::FlxGraphic> addGraphic(Ref<graphics::FlxGraphic> graphic);
    void remove(Ref<graphics::FlxGraphic> graphic);
    void removeByKey(String key);
    void clearCache(); // all but `persist`, at a screen switch
    // A rectangle of one colour. Equal ones share a graphic, which
    // lives outside the map unless it gets a key.
    HIDDEN Ref<graphics::FlxGraphic> plain(int width, int height, util::FlxColor colour, bool unique,
                                           String key);

  private:
    String freeKey(const String& wanted) const;
    Map<String, Ref<graphics::FlxGraphic>> plainOnes;
};

class InputFrontEnd : public Object {
  public:
    Array<Ref<Object>> list;
    void add(Ref<Object> manager) { list.push(manager); }
};

class SignalFrontEnd : public Object {
  public:
    Ref<util::FlxSignal> focusGained = make<util::FlxSignal>(), focusLost = make<util::FlxSignal>();
    Ref<util::FlxSignal> preStateSwitch = make<util::FlxSignal>(), postStateSwitch = make<util::FlxSignal>();
    Ref<util::FlxSignal> preUpdate = make<util::FlxSignal>(), postUpdate = make<util::FlxSignal>();
    Ref<util::FlxSignal> gameResized = make<util::FlxSignal>();
};

} // namespace flixel::system::frontEnds
