#pragma once

#include "animateatlas/SpriteSymbol.h"

namespace animateatlas::displayobject {

class SpriteMovieClip;

// A texture atlas as animation programs export it: symbols with timelines, and a sheet of the pictures that
// they are put together from.
class SpriteAnimationLibrary : public Object {
  public:
    // The contents of "Animation.json" and "spritemap.json", which change on the way, and the sheet. Raises
    // an error when they make no sense: symbols that contain themselves, or more of them than could be drawn.
    SpriteAnimationLibrary(Record animationData, Record atlasData, Ref<openfl::display::BitmapData> texture);

    static constexpr char BITMAP_SYMBOL_NAME[] =
        "___atlas_sprite___"; // shows one picture of the sheet, or nothing

    double frameRate = 24;
    bool smoothing = true; // of the symbols that are made from now on

    // The main animation, or another symbol. Raises an error when there is none of that name.
    Ref<SpriteMovieClip> createAnimation(bool noAntialiasing, String symbolName = nullptr);
    Array<String> getAnimationNames(String prefix = "") const; // sorted, whatever the letter case
    bool hasAnimation(String name) const { return hasSymbol(name); }
    bool hasSymbol(String name) const { return _symbolData.exists(name); }
    Record getSymbolData(String name) const { return _symbolData[name]; }
    Record getSpriteData(String name) const { return _atlas[name]; }

    // Symbols are used again: one that is put back is the next that is given out.
    Ref<SpriteSymbol> getSymbol(String name);
    void putSymbol(Ref<SpriteSymbol> symbol);
    Array<Ref<SpriteSymbol>> getSymbolPool(String name); // those that wait

  private:
    void readSymbols(const Record& data);
    void readSheet(const Record& data);

    Map<String, Record> _atlas, _symbolData;
    Map<String, Array<Ref<SpriteSymbol>>> _symbolPool;
    String _defaultSymbolName;
    Ref<openfl::display::BitmapData> _texture;
};

} // namespace animateatlas::displayobject
