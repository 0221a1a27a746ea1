#pragma once

#include "play/PlayState.h"

#include <span>

// What the events of charts do. Each has two values, whose meaning is its own; they are never null.
using EventAction = void(PlayState& play, const String& value1, const String& value2);

// character_events.cpp
EventAction cheer, setGirlfriendSpeed, playAnimation, setIdleSuffix, loadCharacter, changeCharacter;
// camera_events.cpp
EventAction bumpZoom, holdCamera, shakeScreen;
// song_events.cpp
EventAction changeScrollSpeed, setPropertyFromText;
// spotlight.cpp
EventAction buildSpotlight, moveSpotlight;
// Of single stages, in their files
EventAction sweepDancers, buildGlow, changeGlow, changeFreaks, showGhouls;

struct HIDDEN BuiltInEvent {
    const char* name;
    const char* description; // for the chart editor
    EventAction* happen;
    EventAction* prepare = nullptr; // while the chart is read
    bool (*hasProps)(const PlayState& play) = nullptr;
    double lead = 0; // ms before its time at which it happens
};

// What the game itself does; everything else is up to scripts.
std::span<const BuiltInEvent> builtInEvents();

// The number that leads a value, if there is one.
double numberIn(const String& value, double otherwise = 0);
int wholeNumberIn(const String& value, int otherwise = 0);
