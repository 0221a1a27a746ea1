#pragma once

#include "platform/graphics/texture.h"

// What all widgets are drawn with: paper controls with an ink line round them, on night-blue panels.
namespace flixel::ui {

// Of what is written on them. Small, narrow, and clear at every size of the window.
constexpr char FONT[] = "monsterrat";
constexpr int TEXT_SIZE = 10;
constexpr unsigned INK = 0xFF171B3A;

enum class Part {
    Panel, // what lies below widgets
    Tab,   // the handle of a page, at the top of a panel
    OpenTab,
    Button,
    ButtonOver,
    ButtonPressed,
    Field, // holds a text that can be changed, or the choice of a list
    ActiveField,
    List,
    RowOver, // an entry of a list under the pointer
    Groove,  // of a slider
    Knob,
    Selection, // behind chosen letters
    Caret,
    None,
};

enum class Sign { None, Down, Plus, Minus, Tick };

// A picture of just that many pixels, painted when it is first asked for.
platform::TextureRef paintedPart(Part part, int width, int height, double scale);
platform::TextureRef paintedSign(Sign sign, int size);

} // namespace flixel::ui
