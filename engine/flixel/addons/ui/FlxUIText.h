/*
 * A text object that also carries a name; its constructors are inherited.
 */
#pragma once

#include "flixel/text/FlxText.h"

namespace flixel::addons::ui {

class FlxUIText : public flixel::text::FlxText {
  public:
    using flixel::text::FlxText::FlxText;
    String name;
};

} // namespace flixel::addons::ui
