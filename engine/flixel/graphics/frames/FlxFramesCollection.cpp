/*
 * Keeps the frames of a sheet in order and finds them by name, prefix or number; it also builds
 * the sheets for whole pictures and for equal cells. Frames enter through pushFrame(), which keeps
 * the list, the two name maps and the stored prefix searches in step, so adding to `frames`
 * directly would leave the lookups behind. Tile sheets are kept on their graphic and shared by
 * later requests for the same size.
 */
#include "flixel/graphics/frames/FlxFramesCollection.h"

#include "flixel/FlxG.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "platform/log.h"

#include <algorithm>

namespace flixel::graphics::frames {

FlxFramesCollection::FlxFramesCollection(Ref<FlxGraphic> parent, FlxFrameCollectionType type,
                                         Ref<math::FlxPoint>)
    : parent(parent), type(type) {}

Ref<FlxFrame> FlxFramesCollection::pushFrame(Ref<FlxFrame> frame) {
    if (!frame->name.isNull()) {
        // The caller gets the frame that holds the name, which need not be the one passed in.
        if (framesHash.exists(frame->name)) return framesHash.get(frame->name);
        framesHash.set(frame->name, frame);
        // Has to come before the push, while the length is still the index the frame will get.
        places.set(frame->name, frames.length);
    }
    frames.push(frame);
    // A stored search may lack the new frame, so all of them are dropped.
    if (prefixes.size()) prefixes.clear();
    return frame;
}

int FlxFramesCollection::getIndexByName(String name) const {
    return places.exists(name) ? places.get(name) : -1;
}

// The last run of digits, as a number; 0 when there is none.
static double lastNumber(std::string_view text) {
    // In "walk12b" the run ends at the 2 and `start` finds the k, which gives 12. A double takes
    // long runs of digits that would overflow an int.
    size_t end = text.find_last_of("0123456789");
    if (end == text.npos) return 0;
    size_t start = text.find_last_not_of("0123456789", end);
    double number = 0;
    for (size_t i = start == text.npos ? 0 : start + 1; i <= end; ++i) number = number * 10 + (text[i] - '0');
    return number;
}

Array<int> FlxFramesCollection::findByPrefix(String prefix) {
    if (prefix.isNull()) return {};
    if (prefixes.exists(prefix)) return prefixes.get(prefix);
    std::vector<std::pair<double, int>> found;
    for (int i = 0; i < frames.length; ++i) {
        const String& name = frames[i]->name;
        if (name.startsWith(prefix.view()))
            found.emplace_back(lastNumber(name.view().substr(prefix.view().size())), i);
    }
    // Equal numbers fall back on the index, so such frames keep the order of the sheet. Names
    // without a number count as 0 and come early.
    std::sort(found.begin(), found.end());
    Array<int> indices;
    for (auto [number, index] : found) indices.push(index);
    prefixes.set(prefix, indices);
    return indices;
}

Array<int> FlxFramesCollection::findByIndices(String prefix, Array<int> indices, String postfix) const {
    constexpr size_t longestNumber = 10;
    Array<int> found;
    for (int index : indices) {
        std::string number = std::to_string(index);
        // Index 3 is tried as "3", "03", "003" and so on up to ten digits, and the first name that
        // exists wins. An index without a frame is left out, so the result can be shorter than
        // `indices`.
        for (; number.size() <= longestNumber; number.insert(0, "0")) {
            int place = getIndexByName(prefix + number.c_str() + postfix);
            if (place < 0) continue;
            found.push(place);
            break;
        }
    }
    return found;
}

Ref<FlxFramesCollection> FlxFramesCollection::copyFor(Ref<FlxGraphic> graphic) const {
    Ref<FlxFramesCollection> copy = make<FlxFramesCollection>(graphic, type);
    for (const Ref<FlxFrame>& frame : frames) {
        Ref<FlxFrame> own = frame->copyTo();
        // A frame that lies on some other picture keeps it; just those on this collection's own
        // picture move over.
        if (own->parent == parent) own->parent = graphic;
        copy->pushFrame(own);
    }
    return copy;
}

void FlxFramesCollection::destroy() {
    for (const Ref<FlxFrame>& frame : frames) frame->destroy();
    frames.clear();
    framesHash.clear();
    places.clear();
    prefixes.clear();
    parent = nullptr;
}

// A frame that is stored as it shows.
static Ref<FlxFrame> plainFrame(const Ref<FlxGraphic>& graphic, double x, double y, double width,
                                double height) {
    Ref<FlxFrame> frame = make<FlxFrame>(graphic);
    frame->frame.set(x, y, width, height);
    frame->sourceSize.set(width, height);
    return frame;
}

// ---- whole pictures ----

FlxImageFrame::FlxImageFrame(Ref<FlxGraphic> parent)
    : FlxFramesCollection(parent, FlxFrameCollectionType::IMAGE) {
    // Without a parent the list stays empty, which fromGraphic() uses to put in a region as frame
    // 0 instead.
    if (parent) pushFrame(plainFrame(parent, 0, 0, parent->width, parent->height));
}

Ref<FlxImageFrame> FlxImageFrame::fromGraphic(Ref<FlxGraphic> graphic, Ref<math::FlxRect> region) {
    if (!graphic) return nullptr;
    // Without a region the graphic's own collection is handed out, shared by everyone who asks; a
    // region makes a new one at each call.
    if (!region) return graphic->imageFrame;
    Ref<FlxImageFrame> part = make<FlxImageFrame>(nullptr);
    part->parent = graphic;
    part->pushFrame(plainFrame(graphic, region->x, region->y, region->width, region->height));
    return part;
}

Ref<FlxImageFrame> FlxImageFrame::fromImage(Value source) { return fromGraphic(FlxG::bitmap->add(source)); }

// ---- equal cells ----

FlxTileFrames::FlxTileFrames(Ref<FlxGraphic> parent)
    : FlxFramesCollection(parent, FlxFrameCollectionType::TILES) {}

Ref<FlxTileFrames> FlxTileFrames::fromGraphic(Ref<FlxGraphic> graphic, Ref<math::FlxPoint> tileSize) {
    if (!graphic) return nullptr;
    const int width = wholeNumber(tileSize->x), height = wholeNumber(tileSize->y);
    String description = Value(width) + "x"_s + height;
    if (Ref<FlxTileFrames> known = cast<FlxTileFrames>(graphic->findSheet(description))) return known;
    Ref<FlxTileFrames> tiles = make<FlxTileFrames>(graphic);
    // Has to come before the divisions below. This empty sheet is not kept on the graphic.
    if (width <= 0 || height <= 0) return tiles;
    constexpr int most = 65536;
    // A picture of 1024 x 1024 in cells of 4 x 4 makes exactly 65536 frames and passes; cells of 3
    // x 3 would make 116281 and are refused. The product is taken in 64 bits, as it can exceed an
    // int.
    if (int64_t(graphic->width / width) * (graphic->height / height) > most) {
        platform::log("Frames of " + std::to_string(width) + " x " + std::to_string(height) +
                      " pixels are too small for " + graphic->key.std());
        return tiles;
    }
    // Only full cells count: a width of 100 in cells of 32 gives three columns and leaves out the
    // last 4 pixels.
    for (int y = 0; y + height <= graphic->height; y += height)
        for (int x = 0; x + width <= graphic->width; x += width)
            tiles->pushFrame(plainFrame(graphic, x, y, width, height));
    graphic->keepSheet(description, tiles);
    return tiles;
}

} // namespace flixel::graphics::frames
