#pragma once

#include "flixel/text/FlxText.h"
#include "prelude.h"

class Notice;
class WeekData;

// What several menus need.

void playMenuSound(const String& name, double volume = 1);

// A new screen of the class with this name, null when there is no such class. So menus open screens of higher
// floors.
Ref<FlxState> createScreen(const String& className);

// A file of the game that describes a screen's look, or a mod's instead of it. One of a mod that can't be
// read is passed over.
Record readScreenLayout(const String& file);

// ---- weeks ----

bool isWeekLocked(const String& week); // until the one before it has been beaten

// Makes the week's difficulties those that can be chosen. Gives the place of the one that was chosen last,
// else of the usual one.
int offerDifficulties(const WeekData& week, const String& lastChosen);

// ---- songs ----

// Null, after a word about it, when there is no chart that can be played.
Record loadChart(const String& song, int difficulty, Notice& notice);
bool canPlaySongs(Notice& notice); // says so when this version can't
// Opens the play state on what the session holds.
void enterSong(bool stopMusic = false);

// Makes a text's letters smaller until it fits.
void fitText(flixel::text::FlxText& text, double width, double height, int smallest);
