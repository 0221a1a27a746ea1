/*
 * Holds a bitmap under its key and hands out the frames made from it. The static makers either go
 * through the shared cache in FlxG::bitmap or build a graphic outside it. setCached() decides
 * whether frames are remembered, and switching it off drops those that were.
 */
#include "flixel/graphics/FlxGraphic.h"

#include "flixel/FlxG.h"
#include "flixel/graphics/frames/FlxFramesCollection.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "openfl/utils/Assets.h"

namespace flixel::graphics {

using openfl::display::BitmapData;

FlxGraphic::FlxGraphic(String key, Ref<BitmapData> bitmap, bool persist)
    : key(key), bitmap(bitmap), persist(persist) {}

Ref<frames::FlxImageFrame> FlxGraphic::get_imageFrame() {
    if (wholeFrame) return wholeFrame;
    Ref<frames::FlxImageFrame> frame = make<frames::FlxImageFrame>(this);
    // Outside the cache each call makes a new frame, as a kept one and its picture would keep each
    // other alive.
    if (isCached) wholeFrame = frame;
    return frame;
}

Ref<frames::FlxFramesCollection> FlxGraphic::findSheet(const String& description) const {
    // Only the latest description is remembered; for another one the caller has to read its sheet
    // again.
    return sheet && sheetDescription == description ? sheet : nullptr;
}

void FlxGraphic::keepSheet(const String& description, const Ref<frames::FlxFramesCollection>& frames) {
    if (!isCached) return;
    sheet = frames;
    sheetDescription = description;
}

void FlxGraphic::setCached(bool cached) {
    isCached = cached;
    if (cached) return;
    wholeFrame = nullptr;
    sheet = nullptr;
    sheetDescription = nullptr;
}

void FlxGraphic::destroy() {
    setCached(false);
    // Those who still hold the graphic now get 0 for its width and height.
    bitmap = nullptr;
}

Ref<FlxGraphic> FlxGraphic::fromBitmapData(Ref<BitmapData> bitmap, bool unique, String key, bool cache) {
    if (!bitmap) return nullptr;
    return cache ? FlxG::bitmap->add(bitmap, unique, key) : make<FlxGraphic>(key, bitmap);
}

Ref<FlxGraphic> FlxGraphic::fromAssetKey(String id, bool unique, String key, bool cache) {
    if (cache) return FlxG::bitmap->add(id, unique, key);
    // A missing asset gives null before any loading is tried.
    if (!openfl::utils::Assets::exists(id, "IMAGE")) return nullptr;
    return fromBitmapData(openfl::utils::Assets::getImage(id, false), unique, key.isNull() ? id : key, false);
}

Ref<FlxGraphic> FlxGraphic::fromClass(const Class* type, bool unique, String key, bool cache) {
    if (!type || !type->create) return nullptr;
    return fromBitmapData(cast<BitmapData>(type->create(nullptr, 0)), unique, key, cache);
}

} // namespace flixel::graphics
