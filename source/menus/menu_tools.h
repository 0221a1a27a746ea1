#pragma once

#include "flixel/text/FlxText.h"
#include "widgets/menu_parts.h"

class Notice;
class WeekData;

// What several menus need.

// In this frame, on the keyboard or on the gamepad in use.
bool isJustPressed(const char* key, const char* button);

// A file of the game that describes a screen's look, or a mod's instead of it. One of a mod that can't be
// read is passed over.
Record readScreenLayout(const String& file);

// A dark strip at the foot of the screen that names the keys.
Ref<FlxSpriteGroup> helpLine(const String& text, int size = 20);

// Makes a text's letters smaller until it fits.
void fitText(flixel::text::FlxText& text, double width, double height, int smallest);

// ---- lists ----

// By how many rows the player moves on in this frame; three times as many with SHIFT.
int scrolledRows(Controls& controls, double& holdTime, double elapsed);

// Lets a backdrop glide to another colour, unless it is on its way there.
void tint(const Ref<FlxSprite>& backdrop, FlxColor colour, FlxColor& intended, Ref<FlxTween>& running);

// ---- weeks ----

bool isWeekLocked(const String& week); // until the one before it has been beaten

// Makes the week's difficulties those that can be chosen. Gives the place of the one that was chosen last,
// else of the usual one.
int offerDifficulties(const WeekData& week, const String& lastChosen);

// ---- songs ----

// Null, after a word about it, when there is no chart that can be played.
Record loadChart(const String& song, int difficulty, Notice& notice, bool toEdit = false);
