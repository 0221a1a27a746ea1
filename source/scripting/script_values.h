#pragma once

#include "prelude.h"

// What scripts name by a place or a text.

// A group's member or a list's element; null where there is none.
Value elementOf(const Value& group, int index);
// A property of such an element. In a list of lists, a whole number stands for an element.
Value readFromElement(const Value& element, const Value& property);
void writeToElement(const Value& element, const Value& property, const Value& value);
void removeElement(const Value& group, int index, bool keepAlive);

// "FF0000" and "0xFFFF0000" are red; more digits than fit are white.
FlxColor colorFromText(const String& text);
