#pragma once

#include "widgets/MenuCharacter.h"

// The picture above the list of weeks, which the editors of weeks and of its figures show too.

constexpr int STORY_BAR = 56; // height of the black bar on top; the picture lies below it

Ref<FlxSprite> storyBackdrop(); // behind all of it
Ref<FlxSprite> storyBand();     // behind the figures

// Opponent, player and girlfriend; nobody where the name is empty.
Ref<GroupOf<MenuCharacter>> storyFigures(const Array<String>& names = {"", "", ""});
