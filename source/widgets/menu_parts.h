#pragma once

#include "settings/Controls.h"

// What menus, option pages and editors have in common.

void playMenuSound(const String& name, double volume = 1);

// The grey picture that lies behind most of them, in a colour of theirs. It covers windows of every shape.
Ref<FlxSprite> menuBackdrop(FlxColor colour = FlxColor::WHITE);

// Black across the whole window, wherever the camera looks.
Ref<FlxSprite> blackStrip(double y, int height, double alpha = 1);

// The row of a list that a step leads to: over either end it comes back at the other.
int wrapRow(int row, int count);

// Two keys that make something less or more. Each press is a step; held for half a second, they run on.
struct HIDDEN KeyPair {
    bool lessPressed, morePressed, isLess, isMore;

    static KeyPair leftRight(Controls& controls);
    static KeyPair upDown(Controls& controls);

    int pressed() const { return morePressed - lessPressed; }
    // Seconds of this frame in which they run on, below 0 for less. `holdTime` keeps how long they are down.
    double running(double& holdTime, double elapsed) const;
    // The same as whole steps, ten a second, together with those of presses.
    int steps(double& holdTime, double elapsed) const;
};
