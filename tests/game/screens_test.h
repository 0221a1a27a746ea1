#pragma once

#include "screens/MusicBeatState.h"

// A menu as there are many: a picture, a text, something that moves, and callbacks that name their screen.
class TestMenu : public MusicBeatState {
  public:
    static inline int created = 0;
    static inline std::string hooks; // "s" for a step, "b" a beat, "|" a section
    Ref<FlxTimer> timer;
    Ref<FlxTween> tween;

    void create() override;
    void stepHit() override { hooks += "s", MusicBeatState::stepHit(); }
    void beatHit() override { hooks += "b"; }
    void sectionHit() override { hooks += "|"; }
};
class OtherMenu : public TestMenu {};
