#pragma once

#include "flixel/group/FlxTypedGroup.h"
#include "flixel/util/FlxColor.h"

namespace flixel {

class FlxSubState;

// A screen: a group whose members are its content. The constructor runs while the old screen still plays;
// create() runs once, when the switch is carried out.
class FlxState : public group::FlxTypedGroup {
  public:
    FlxState() = default;

    bool persistentUpdate = false; // goes on updating under an open sub-screen
    bool persistentDraw = true;    // goes on drawing under it
    PROPERTY(Ref<FlxSubState>, subState);
    Ref<FlxSubState> get_subState() const { return openSub; }
    Ref<FlxSubState> set_subState(Ref<FlxSubState> value); // raises an error where it would lie in itself
    PROPERTY(util::FlxColor, bgColor);
    virtual util::FlxColor get_bgColor() const;
    virtual util::FlxColor set_bgColor(util::FlxColor value);

    virtual void create() {}
    // Both only record the wish; it is carried out between updates, see FlxGame.
    virtual void openSubState(Ref<FlxSubState> sub);
    virtual void closeSubState();
    virtual void onFocus() {}
    virtual void onFocusLost() {}
    virtual void onResize(int width, int height) {}
    // The last chance to save what leaving the screen would save.
    HIDDEN virtual void onWindowClose() {}
    void destroy() override;

    HIDDEN Array<> madeWith = nullptr; // arguments of the constructor, for making the screen afresh
    HIDDEN static Ref<FlxState> makeAfresh(const Class* type, const Array<>& arguments);

  protected:
    Ref<FlxSubState> openSub;
    friend class FlxGame;
    void carryOutSubStateRequest();
    void endSubState();
    bool subStateRequested = false; // a sub-screen, or with null the end of the open one
    Ref<FlxSubState> requestedSubState;
};

class FlxSubState : public FlxState {
  public:
    explicit FlxSubState(util::FlxColor bgColor = util::FlxColor::TRANSPARENT);

    Function openCallback, closeCallback; // the second runs however the sub-screen ends
    // Asks the parent's closeSubState() at once; does nothing when it is no longer the parent's current one.
    virtual void close();
    void draw() override;
    void destroy() override;
    util::FlxColor get_bgColor() const override { return background; }
    util::FlxColor set_bgColor(util::FlxColor value) override { return background = value; }

  protected:
    friend class FlxState;
    FlxState* parent = nullptr; // cleared when the sub-screen ends
    bool created = false;
    util::FlxColor background;
};

} // namespace flixel
