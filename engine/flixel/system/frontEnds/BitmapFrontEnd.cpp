/*
 * Keeps graphics by key, so that the same picture is loaded and wrapped once. add() accepts a
 * graphic, a bitmap or an asset id, settles the key, and makes a new graphic only if none with a
 * bitmap is known under it. Single-coloured pictures requested without a key live apart from this
 * in `plainOnes`, or belong to the caller when unique.
 */
#include "flixel/system/frontEnds/FrontEnds.h"
#include "openfl/utils/Assets.h"
#include "platform/files/files.h"

namespace flixel::system::frontEnds {

using graphics::FlxGraphic;
using openfl::display::BitmapData;

// Appends 1, 2 and so on until the key is unused: with "bitmap" and "bitmap1" taken, the result is
// "bitmap2".
String BitmapFrontEnd::freeKey(const String& wanted) const {
    String key = wanted;
    for (int number = 1; _cache.exists(key); ++number) key = wanted + number;
    return key;
}

static Ref<BitmapData> loadAsset(const String& id) {
    using openfl::utils::Assets;
    return Assets::exists(id, "IMAGE") ? Assets::getImage(id, false) : nullptr;
}

Ref<FlxGraphic> BitmapFrontEnd::add(Value source, bool unique, String key) {
    if (source.isNull()) return nullptr;
    if (Ref<FlxGraphic> graphic = source.to<Ref<FlxGraphic>>()) {
        if (!unique && key.isNull()) return graphic;
        // A unique graphic gets its own copy of the pixels. With just another key, the new graphic
        // shares the bitmap, and changes to it show in both.
        source = unique && graphic->bitmap ? Value(graphic->bitmap->clone()) : Value(graphic->bitmap);
        if (key.isNull()) key = graphic->key;
    }
    Ref<BitmapData> bitmap = source.to<Ref<BitmapData>>();
    if (bitmap && key.isNull() && !unique) {
        // The same picture again is the same graphic.
        for (const String& known : _cache.keys())
            if (Ref<FlxGraphic> graphic = _cache.get(known); graphic && graphic->bitmap == bitmap)
                return graphic;
        key = freeKey("bitmap");
    }
    if (key.isNull()) key = source.isText() ? source.text() : String("bitmap");
    if (unique) key = freeKey(key);
    // The key decides, not the picture: a bitmap passed under a key in use is ignored and the
    // known graphic returned. An entry whose bitmap is gone is replaced below.
    if (Ref<FlxGraphic> known = _cache.get(key); known && known->bitmap) return known;
    if (!bitmap && source.isText()) bitmap = loadAsset(source.text());
    return bitmap ? addGraphic(make<FlxGraphic>(key, bitmap)) : nullptr;
}

Ref<FlxGraphic> BitmapFrontEnd::addGraphic(Ref<FlxGraphic> graphic) {
    _cache.set(graphic->key, graphic);
    graphic->setCached(true);
    return graphic;
}

void BitmapFrontEnd::remove(Ref<FlxGraphic> graphic) {
    // Another graphic may meanwhile be stored under the same key, and that one must stay.
    if (graphic && _cache.get(graphic->key) == graphic) removeByKey(graphic->key);
}

void BitmapFrontEnd::removeByKey(String key) {
    if (Ref<FlxGraphic> graphic = _cache.get(key)) graphic->setCached(false);
    _cache.remove(key);
}

void BitmapFrontEnd::clearCache() {
    for (const String& key : _cache.keys())
        if (Ref<FlxGraphic> graphic = _cache.get(key); !graphic || !graphic->persist) removeByKey(key);
    plainOnes.clear();
}

Ref<FlxGraphic> BitmapFrontEnd::plain(int width, int height, util::FlxColor colour, bool unique, String key) {
    // Size and colour are not compared, so a known key returns its graphic whatever was asked for.
    if (!key.isNull() && _cache.exists(key) && !unique) return _cache.get(key);
    Ref<BitmapData> bitmap = make<BitmapData>(width, height, true, colour);
    if (!key.isNull()) return add(bitmap, unique, key);
    if (unique) {
        // Neither map refers to this graphic, so clearCache() doesn't affect it.
        Ref<FlxGraphic> own = make<FlxGraphic>(nullptr, bitmap);
        own->isOwned = true;
        return own;
    }
    // Size and colour form the key, such as "10x20:" followed by the colour as a number, so equal
    // requests share one graphic.
    key = Value(width) + "x"_s + height + ":" + int(colour);
    if (Ref<FlxGraphic> known = plainOnes.get(key); known && known->bitmap) return known;
    Ref<FlxGraphic> graphic = make<FlxGraphic>(nullptr, bitmap);
    plainOnes.set(key, graphic);
    return graphic;
}

} // namespace flixel::system::frontEnds
