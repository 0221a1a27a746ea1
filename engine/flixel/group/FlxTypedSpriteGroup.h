#pragma once

#include "flixel/FlxSprite.h"
#include "flixel/group/FlxTypedGroup.h"

namespace flixel::group {

// A group that is a sprite: it moves, fades and tints its members, and can be a member of another one.
// Position and angle move and turn them by the difference, each about its own centre; scale, colour, blend,
// smoothing, scroll factor and cameras are copied into them; alpha, flips, `visible` and `active` work on top
// of their own.
class FlxTypedSpriteGroup : public FlxSprite {
  public:
    FlxTypedSpriteGroup(double x = 0, double y = 0, int maxSize = 0);

    Ref<FlxTypedGroup> group;
    READ_PROPERTY(Array<Ref<FlxBasic>>, members);
    READ_PROPERTY(int, length);
    Array<Ref<FlxBasic>> get_members() const { return group->members; }
    int get_length() const { return group->length; }

    virtual Ref<FlxSprite> add(Ref<FlxSprite> sprite); // moved by the group's position
    virtual Ref<FlxSprite> insert(int position, Ref<FlxSprite> sprite);
    virtual Ref<FlxSprite> remove(Ref<FlxSprite> sprite, bool splice = false);
    virtual void clear();
    void forEach(Function action, bool recurse = false) { group->forEach(action, recurse); }
    void forEachAlive(Function action, bool recurse = false) { group->forEachAlive(action, recurse); }
    void forEachExists(Function action, bool recurse = false) { group->forEachExists(action, recurse); }
    void sort(Function compare, int order = -1) { group->sort(compare, order); }
    Ref<Iterator> iterator() const { return group->iterator(); }
    Ref<FlxBasic> recycle(const Class* type = nullptr, Function factory = nullptr, bool force = false,
                          bool revive = true);

    template <class T> Ref<T> add(const Ref<T>& sprite) {
        add(Ref<FlxSprite>(sprite));
        return sprite;
    }

    void update(double elapsed) override;
    void draw() override;
    void destroy() override;
    void updateHitbox() override {}
    bool isOnScreen(Ref<FlxCamera> camera = nullptr) const override;

    // The extent of all members that exist.
    double get_width() const override;
    double get_height() const override;
    double set_x(double value) override;
    double set_y(double value) override;
    double set_angle(double value) override;
    util::FlxColor set_color(util::FlxColor value) override;
    bool set_antialiasing(bool value) override;
    openfl::display::BlendMode set_blend(openfl::display::BlendMode value) override;
    Array<Ref<FlxCamera>> set_cameras(Array<Ref<FlxCamera>> value) override;

  protected:
    void pointChanged(math::FlxPoint& point) override;

  private:
    struct Extent {
        double from = 1e300, to = -1e300;
    };
    template <class F> void eachSprite(F action) const;
    void prepare(FlxSprite& sprite); // a new member takes over what was set on the group
    bool extent(Extent& extent, double (FlxObject::*start)() const, double (FlxObject::*size)() const) const;
    bool scrollFactorWasSet = false, colourWasSet = false, blendWasSet = false;
};

class FlxSpriteGroup : public FlxTypedSpriteGroup {
  public:
    using FlxTypedSpriteGroup::FlxTypedSpriteGroup;
};

template <class T> class SpriteGroupOf : public FlxTypedSpriteGroup {
  public:
    using FlxTypedSpriteGroup::FlxTypedSpriteGroup;
    Array<Ref<T>> all() const { return Array<Ref<T>>::of(group->members.getBody()); }
    Ref<T> at(int index) const { return all()[index]; }
};

} // namespace flixel::group
