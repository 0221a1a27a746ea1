#pragma once

#include "flixel/graphics/frames/FlxFrame.h"

namespace flixel::graphics::frames {

enum class FlxFrameCollectionType { IMAGE, TILES, ATLAS, FONT, BAR, CLIPPED, FILTER, USER };

// The frames of a sheet, in its order. Several sprites may share one.
class FlxFramesCollection : public util::IFlxDestroyable {
  public:
    explicit FlxFramesCollection(Ref<FlxGraphic> parent,
                                 FlxFrameCollectionType type = FlxFrameCollectionType::IMAGE,
                                 Ref<math::FlxPoint> border = nullptr);

    Ref<FlxGraphic> parent;
    Array<Ref<FlxFrame>> frames;
    Map<String, Ref<FlxFrame>> framesHash;
    FlxFrameCollectionType type;
    READ_PROPERTY(int, numFrames);
    int get_numFrames() const { return frames.length; }

    Ref<FlxFrame> pushFrame(Ref<FlxFrame> frame); // a name that is already held is ignored
    Ref<FlxFrame> getByName(String name) const { return framesHash.get(name); }
    Ref<FlxFrame> getByIndex(int index) const { return frames[index]; }
    int getIndexByName(String name) const;
    // Positions of all frames whose names begin so, ordered by the last number in the rest of the name.
    // Kept: thousands of notes ask the same.
    Array<int> findByPrefix(String prefix);
    // Positions of the frames named `prefix` + index + `postfix`, with or without zeros before the number.
    HIDDEN Array<int> findByIndices(String prefix, Array<int> indices, String postfix) const;
    // The same frames on another picture.
    HIDDEN Ref<FlxFramesCollection> copyFor(Ref<FlxGraphic> graphic) const;
    void destroy() override;

  private:
    Map<String, int> places;
    Map<String, Array<int>> prefixes;
};

// The one frame of a whole picture.
class FlxImageFrame : public FlxFramesCollection {
  public:
    explicit FlxImageFrame(Ref<FlxGraphic> parent);
    READ_PROPERTY(Ref<FlxFrame>, frame);
    Ref<FlxFrame> get_frame() const { return frames[0]; }
    static Ref<FlxImageFrame> fromGraphic(Ref<FlxGraphic> graphic, Ref<math::FlxRect> region = nullptr);
    static Ref<FlxImageFrame> fromImage(Value source);
};

// Equal cells, left to right, then down.
class FlxTileFrames : public FlxFramesCollection {
  public:
    explicit FlxTileFrames(Ref<FlxGraphic> parent);
    static Ref<FlxTileFrames> fromGraphic(Ref<FlxGraphic> graphic, Ref<math::FlxPoint> tileSize);
};

// A sheet with a list of frames. `description` is the text
// itself or an asset id. Null when it makes no sense.
class FlxAtlasFrames : public FlxFramesCollection {
  public:
    explicit FlxAtlasFrames(Ref<FlxGraphic> parent);
    static Ref<FlxAtlasFrames> fromSparrow(Value source, String description);
    static Ref<FlxAtlasFrames> fromSpriteSheetPacker(Value source, String description);
};

} // namespace flixel::graphics::frames
