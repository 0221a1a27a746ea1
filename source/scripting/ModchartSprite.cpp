/*
 * Gives script-made sprites the player's antialiasing setting from the start.
 */
#include "scripting/ModchartSprite.h"

#include "settings/ClientPrefs.h"

ModchartSprite::ModchartSprite(double x, double y) : FlxSprite(x, y) {
    antialiasing = ClientPrefs::globalAntialiasing;
}
