#pragma once

#include "flixel/text/FlxText.h"
#include "prelude.h"

// One line of news at the foot of a menu, which fades by itself unless it is to stay.
class Notice : public FlxSpriteGroup {
  public:
    Notice();
    void say(const String& line, bool stays = false);
    void hide();

  private:
    Ref<FlxSprite> strip;
    Ref<flixel::text::FlxText> text;
};
