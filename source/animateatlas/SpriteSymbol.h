#pragma once

#include "openfl/display/DisplayObject.h"
#include "openfl/display/FrameLabel.h"
#include "prelude.h"

namespace animateatlas::displayobject {

class SpriteAnimationLibrary;

// How the frame of a graphic follows its parent's.
class LoopMode {
  public:
    static constexpr char LOOP[] = "loop", PLAY_ONCE[] = "playonce", SINGLE_FRAME[] = "singleframe";
    static bool isValid(String mode) { return mode == LOOP || mode == PLAY_ONCE || mode == SINGLE_FRAME; }
};

// Graphics take their frame from the symbol they lie in, movie clips run by themselves, buttons stand still.
class SymbolType {
  public:
    static constexpr char GRAPHIC[] = "graphic", MOVIE_CLIP[] = "movieclip", BUTTON[] = "button";
    static bool isValid(String type) { return type == GRAPHIC || type == MOVIE_CLIP || type == BUTTON; }
};

// Shows one symbol of a texture atlas at one frame of its timeline. Symbols contain symbols, layer by layer;
// those at the end of each branch show a region of the sheet.
class SpriteSymbol : public openfl::display::Sprite {
  public:
    // The record, the library that made it, the sheet.
    SpriteSymbol(Record data, Ref<SpriteAnimationLibrary> library, Ref<openfl::display::BitmapData> texture);

    PROPERTY(int, currentFrame); // wraps, or stops at the end when it plays once
    PROPERTY(String, loopMode);
    PROPERTY(String, type);
    READ_PROPERTY(String, currentLabel);
    READ_PROPERTY(String, symbolName);
    READ_PROPERTY(int, numLayers);
    READ_PROPERTY(Array<Ref<openfl::display::DisplayObjectContainer>>,
                  layers); // the symbol itself where it has one
    READ_PROPERTY(int, numFrames);
    bool smoothing = true;

    void nextFrame() { step(1); }
    void prevFrame() { step(-1); }
    void moveMovieclip_MovieClips(int direction = 1); // all that run by themselves
    void update();                                    // shows the present frame anew
    void reset();                                     // back to the first frame, with nothing shown

    int getFrame(String label) const;                  // -1 without such a label
    String getNextLabel(String label = nullptr) const; // after the present one; the first follows the last
    Array<String> getFrameLabels() const;
    Ref<openfl::display::DisplayObjectContainer> getLayer(int index);
    Record getLayerData(int index) const { return layerRecords[index]; }
    Record getFrameData(int layer, int frame) const; // the keyframe shown then; null without one

    int get_currentFrame() const { return _currentFrame; }
    int set_currentFrame(int value);
    String get_loopMode() const { return _loopMode; }
    String set_loopMode(String value);
    String get_type() const { return _type; }
    String set_type(String value);
    String get_currentLabel() const;
    String get_symbolName() const { return _data["SYMBOL_name"].toText(); }
    int get_numLayers() const { return layerRecords.length; }
    Array<Ref<openfl::display::DisplayObjectContainer>> get_layers();
    int get_numFrames() const { return frameCount; }

    HIDDEN const Ref<SpriteAnimationLibrary>& library() const { return _library; }
    HIDDEN void setLibrary(const Ref<SpriteAnimationLibrary>& library) { _library = library; }

  private:
    void step(int direction);
    void createLayers();
    void mapFrames() const;
    void updateLayer(int index);
    Ref<SpriteSymbol> place(const Ref<openfl::display::DisplayObjectContainer>& layer, int index,
                            const String& name);
    void followParent(const Record& instance, int age);

    // What an element says about the symbol that shows it.
    void apply(const Record& instance);
    void setTransformationMatrix(const Record& matrix);
    void setBitmap(const Record& bitmap);
    void setColor(const Record& color);

    Record _data;
    Ref<SpriteAnimationLibrary> _library; // null while it waits in there to be used again
    Ref<openfl::display::BitmapData> _texture;
    Ref<openfl::display::Bitmap> _bitmap;
    Array<Record> layerRecords;
    Array<Ref<openfl::display::FrameLabel>> labels; // by frame
    String _loopMode = LoopMode::LOOP, _type = SymbolType::GRAPHIC;
    int frameCount = 1, _currentFrame = 0;
    int _composedFrame = -1; // the one that is shown; -1: none yet
};

} // namespace animateatlas::displayobject
