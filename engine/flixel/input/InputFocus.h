#pragma once

#include "flixel/ui/Widget.h"

#include <set>
#include <string>
#include <vector>

namespace platform {
struct Event;
}

namespace flixel::input {

struct KeyPress {
    int code;
    std::string_view name; // "LEFT", see platform/keys.h
    bool repeats, shift, control;
};

// An object of the screen that can have the keys: a text field that is typed into, an open list.
class KeyTaker {
  public:
    virtual ~KeyTaker() = default;

    virtual bool takeKey(const KeyPress& key) = 0; // false: the key is for the screen
    virtual bool takeWheel(int steps) { return false; }
    virtual bool wantsText() const { return false; }
    virtual void takeText(const std::string& text) {}
    // The left button went down on `widget`, null for none. True: nobody else may know of it.
    virtual bool takePress(ui::Widget* widget) = 0;
    virtual void loseKeys() = 0;
    virtual void takeTyped() {} // see InputFocus
};

// The one place that knows which widget has the pointer and which has the keys. What belongs to a widget
// reaches nobody else: FlxG.mouse and FlxG.keys report it as not pressed, so screens need no guards.
//
// Widgets tell in draw() where they show. A press goes to the one that the player sees on top, and stays with
// it until the release. Who isn't drawn or isn't updated can't be hit.
class HIDDEN InputFocus : public Object {
  public:
    // From the game.
    bool deliver(const platform::Event& event); // true: the event belongs to a widget
    void startDrawing();
    void endDrawing();
    void reset(); // another screen comes
    // What is typed so far counts; the typing goes on.
    void takeTyped() {
        if (taker) taker->takeTyped();
    }

    // From widgets, while they draw.
    void shows(ui::Widget& widget, FlxCamera& camera);
    // Has to be repeated in every frame: who no longer draws loses the keys.
    void takeKeys(KeyTaker& taker, FlxBasic& object);
    void giveKeysBack(KeyTaker& taker);
    // When all others have drawn, so that it lies on top of them.
    void drawLast(Function draw) { lastToDraw.push_back(draw); }

    bool isOver(const ui::Widget& widget) const { return under == &widget; }
    bool isHolding(const ui::Widget& widget) const { return holder == &widget; }

  private:
    struct Place {
        Ref<ui::Widget> widget;
        Ref<FlxCamera> camera;
    };
    struct Spot {
        double x, y;
    };
    Spot toWidget(const Place& place) const; // the pointer, from the widget's top left corner
    const Place* find(const ui::Widget* widget) const;
    const Place* topmost() const;
    void movePointer(int windowX, int windowY);
    void lookUnderPointer();
    bool press();
    bool endPress();
    void cancelPress();
    void watchModifiers(int code, bool isDown);
    bool pressKey(int code, bool repeats);
    void setTaker(KeyTaker* next, FlxBasic* object);

    std::vector<Place> places; // in the order of drawing
    std::vector<Function> lastToDraw;
    double pointerX = -1, pointerY = -1; // game pixels
    Ref<ui::Widget> under, holder;
    bool swallowsRelease = false;

    KeyTaker* taker = nullptr;
    Ref<FlxBasic> takerObject; // keeps it alive
    bool takerDraws = false;
    std::set<int> takersKeys; // still held
    bool shift = false, control = false;
};

} // namespace flixel::input
