#pragma once

#include "flixel/util/IFlxDestroyable.h"
#include "openfl/display/BitmapData.h"

namespace flixel::system::frontEnds {
class BitmapFrontEnd;
}

namespace flixel::graphics {

namespace frames {
class FlxFramesCollection;
class FlxImageFrame;
} // namespace frames

// A picture under a key. Leaving the cache doesn't hurt its users, destroy() does: they draw nothing then.
class FlxGraphic : public util::IFlxDestroyable {
  public:
    FlxGraphic(String key, Ref<openfl::display::BitmapData> bitmap, bool persist = false);

    String key;
    Ref<openfl::display::BitmapData> bitmap;
    bool persist = false; // survives the clearing at a screen switch
    bool destroyOnNoUse = true;
    READ_PROPERTY(int, width);
    READ_PROPERTY(int, height);
    READ_PROPERTY(Ref<frames::FlxImageFrame>, imageFrame);
    int get_width() const { return bitmap ? bitmap->width : 0; }
    int get_height() const { return bitmap ? bitmap->height : 0; }
    Ref<frames::FlxImageFrame> get_imageFrame(); // the whole picture as its one frame

    static Ref<FlxGraphic> fromBitmapData(Ref<openfl::display::BitmapData> bitmap, bool unique = false,
                                          String key = nullptr, bool cache = true);
    static Ref<FlxGraphic> fromAssetKey(String id, bool unique = false, String key = nullptr,
                                        bool cache = true);
    static Ref<FlxGraphic> fromClass(const Class* type, bool unique = false, String key = nullptr,
                                     bool cache = true);

    void destroy() override;

    HIDDEN bool isOwned = false; // by one sprite, which paints on it directly
    // The frames that were made for this picture, if the same description is asked for again.
    HIDDEN Ref<frames::FlxFramesCollection> findSheet(const String& description) const;
    HIDDEN void keepSheet(const String& description, const Ref<frames::FlxFramesCollection>& sheet);

  private:
    friend class system::frontEnds::BitmapFrontEnd;
    void setCached(bool cached);

    // Frames refer to their picture. So the picture refers to them only while the cache keeps both anyway.
    bool isCached = false;
    Ref<frames::FlxImageFrame> wholeFrame;
    Ref<frames::FlxFramesCollection> sheet;
    String sheetDescription;
};

} // namespace flixel::graphics
