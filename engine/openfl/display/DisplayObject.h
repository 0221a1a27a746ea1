#pragma once

#include "openfl/display/BitmapData.h"
#include "openfl/events/Event.h"
#include "openfl/geom/Geometry.h"

namespace platform {
class Renderer;
}

namespace openfl::display {

class DisplayObjectContainer;
class Stage;

class Transform : public Object {
  public:
    PROPERTY(Ref<geom::Matrix>, matrix); // reading gives a copy, writing copies in
    PROPERTY(Ref<geom::ColorTransform>, colorTransform);
    Ref<geom::Matrix> get_matrix() const;
    Ref<geom::Matrix> set_matrix(Ref<geom::Matrix> value);
    Ref<geom::ColorTransform> get_colorTransform() const;
    Ref<geom::ColorTransform> set_colorTransform(Ref<geom::ColorTransform> value);
    Transform& operator=(const Transform& other) {
        matrix = other.matrix, colorTransform = other.colorTransform;
        return *this;
    }

  private:
    friend class DisplayObject;
    explicit Transform(DisplayObject* owner);
    DisplayObject* owner;
};

// Where errors go that nobody caught: listeners of "uncaughtError" get an event with the error.
class LoaderInfo : public Object {
  public:
    Ref<events::EventDispatcher> uncaughtErrorEvents = make<events::EventDispatcher>();
};

// What lies in window pixels above and beside the game: overlay, films, texture atlases.
class DisplayObject : public events::EventDispatcher {
  public:
    DisplayObject();

    String name;
    READ_PROPERTY(Ref<DisplayObjectContainer>, parent);
    READ_PROPERTY(Ref<Stage>, stage);
    double x = 0, y = 0, scaleX = 1, scaleY = 1;
    double rotation = 0; // degrees, about the own origin
    double alpha = 1;
    bool visible = true;
    PROPERTY(double, width); // measured over all that is shown, scaled; writing scales
    PROPERTY(double, height);
    Transform transform;
    READ_PROPERTY(Ref<LoaderInfo>, loaderInfo); // one for all
    Ref<LoaderInfo> get_loaderInfo() const;
    bool mouseEnabled = true, mouseChildren = true;

    Ref<DisplayObjectContainer> get_parent() const;
    Ref<Stage> get_stage() const;
    virtual double get_width() const;
    virtual double get_height() const;
    virtual double set_width(double value);
    virtual double set_height(double value);

    // The smallest box, in the target's space, around the corners of everything shown.
    Ref<geom::Rectangle> getBounds(Ref<DisplayObject> target) const;

    // Every rendered frame, visible or not, also while the game
    // stands still. Whole milliseconds since the last.
    virtual void __enterFrame(int deltaTime) {}

    HIDDEN geom::Matrix placement() const; // into the parent's space
    // Draws itself and what it contains; `world` takes its own space to the target's pixels.
    HIDDEN virtual void render(platform::Renderer& renderer, const geom::Matrix& world,
                               const geom::ColorTransform& colours) {}
    // Adds the corners of all leaves.
    struct Bounds {
        double left = 1e300, top = 1e300, right = -1e300, bottom = -1e300;
        void add(const geom::Matrix& world, double width, double height);
        bool isEmpty() const { return left > right; }
    };
    HIDDEN virtual void measure(Bounds& bounds, const geom::Matrix& world) const {}

  protected:
    friend class DisplayObjectContainer;
    friend class Transform;
    virtual void enterStage();
    virtual void enterFrameAll(int deltaTime) { __enterFrame(deltaTime); }
    Bounds ownBounds() const;
    DisplayObjectContainer* parent_ = nullptr; // cleared when it leaves
    geom::ColorTransform colours;
    double skew = 0; // degrees between the axes beyond a right angle; only a written matrix brings any
};

class DisplayObjectContainer : public DisplayObject {
  public:
    READ_PROPERTY(int, numChildren);
    int get_numChildren() const { return children.length; }
    Ref<DisplayObject> addChild(Ref<DisplayObject> child);
    Ref<DisplayObject> addChildAt(Ref<DisplayObject> child, int index); // a child already there moves
    Ref<DisplayObject> removeChild(Ref<DisplayObject> child);
    Ref<DisplayObject> removeChildAt(int index);
    Ref<DisplayObject> getChildAt(int index) const;
    int getChildIndex(Ref<DisplayObject> child) const;
    bool contains(Ref<DisplayObject> child) const;

    void render(platform::Renderer& renderer, const geom::Matrix& world,
                const geom::ColorTransform& colours) override;
    void measure(Bounds& bounds, const geom::Matrix& world) const override;

  protected:
    ~DisplayObjectContainer() override;
    void enterStage() override;
    void enterFrameAll(int deltaTime) override;
    Array<Ref<DisplayObject>> children; // the first is drawn first
};

class Sprite : public DisplayObjectContainer {};

enum class PixelSnapping { NEVER, ALWAYS, AUTO };

class Bitmap : public DisplayObject {
  public:
    explicit Bitmap(Ref<BitmapData> bitmapData = nullptr, PixelSnapping pixelSnapping = PixelSnapping::AUTO,
                    bool smoothing = false);
    PROPERTY(Ref<BitmapData>, bitmapData); // writing drops `smoothing`
    PixelSnapping pixelSnapping;
    bool smoothing;
    BlendMode blendMode = BlendMode::NORMAL;
    HIDDEN platform::Rect part; // all that is shown of the picture; of width 0: everything
    Ref<BitmapData> get_bitmapData() const { return data; }
    Ref<BitmapData> set_bitmapData(Ref<BitmapData> value);
    double set_width(double value) override; // without data: no effect
    double set_height(double value) override;
    void render(platform::Renderer& renderer, const geom::Matrix& world,
                const geom::ColorTransform& colours) override;
    void measure(Bounds& bounds, const geom::Matrix& world) const override;

  private:
    platform::Rect shownPart() const;
    Ref<BitmapData> data;
};

// The window's content. The first child is the document object, Lib::current.
class Stage : public DisplayObjectContainer {
  public:
    READ_PROPERTY(int, stageWidth);
    READ_PROPERTY(int, stageHeight);
    int get_stageWidth() const;
    int get_stageHeight() const;
    double frameRate = 60;
    void __setLogicalSize(int width, int height) {} // the overlay stays in window pixels

    // One displayed frame: "enterFrame" listeners (the game's own
    // step is the first), then __enterFrame of all.
    HIDDEN void frame(int deltaTime);
};

} // namespace openfl::display
