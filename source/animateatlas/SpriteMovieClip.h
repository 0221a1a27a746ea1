/*
 * Gives a symbol a place on the display list and a speed of its own. Nearly all properties pass
 * straight through to the symbol, which holds the position and composes the pictures; the clip
 * itself keeps just the time left over between updates and a rate that may replace the library's.
 */
#pragma once

#include "animateatlas/SpriteAnimationLibrary.h"

namespace animateatlas::displayobject {

// A symbol as a whole animation, which runs at a frame rate.
class SpriteMovieClip : public openfl::display::Sprite {
  public:
    explicit SpriteMovieClip(Ref<SpriteSymbol> symbol) : symbol(symbol) { addChild(symbol); }

    Ref<SpriteSymbol> symbol;
    double frameElapsed = 0; // milliseconds towards the next frame

    void update(int milliseconds); // negative: backwards
    int getFrame(String label) const { return symbol->getFrame(label); }
    Array<String> getFrameLabels() const { return symbol->getFrameLabels(); }

    PROPERTY(int, currentFrame);
    PROPERTY(String, currentLabel); // writing goes to its first frame
    PROPERTY(String, type);
    PROPERTY(String, loopMode);
    PROPERTY(double, framerate); // that of the export until it is written
    READ_PROPERTY(String, symbolName);
    READ_PROPERTY(int, numLayers);
    READ_PROPERTY(int, numFrames);
    READ_PROPERTY(Array<Ref<openfl::display::DisplayObjectContainer>>, layers);

    int get_currentFrame() const { return symbol->currentFrame; }
    // Returns the number as given, while the symbol may bring it into range: in a looping symbol
    // of 10 frames, writing 12 returns 12 and reads back as 2.
    int set_currentFrame(int value) {
        symbol->currentFrame = value;
        return value;
    }
    String get_currentLabel() const { return symbol->currentLabel; }
    String set_currentLabel(String value) {
        symbol->currentFrame = symbol->getFrame(value);
        return value;
    }
    String get_type() const { return symbol->type; }
    String set_type(String value) { return symbol->set_type(value); }
    String get_loopMode() const { return symbol->loopMode; }
    String set_loopMode(String value) { return symbol->set_loopMode(value); }
    // The argument of value_or is evaluated even when ownRate is set, so the symbol must be linked
    // to its library in either case.
    double get_framerate() const { return ownRate.value_or(symbol->library()->frameRate); }
    double set_framerate(double value) { return *(ownRate = value); }
    String get_symbolName() const { return symbol->symbolName; }
    int get_numLayers() const { return symbol->numLayers; }
    int get_numFrames() const { return symbol->numFrames; }
    Array<Ref<openfl::display::DisplayObjectContainer>> get_layers() const { return symbol->layers; }

  private:
    // Empty means that the library's rate applies. Zero or less makes update return at once.
    std::optional<double> ownRate;
};

} // namespace animateatlas::displayobject
