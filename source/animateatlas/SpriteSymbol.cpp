/*
 * Shows one symbol of an atlas at a given frame. The constructor reads labels and length from the
 * timeline and maps frames to keyframes. Writing currentFrame composes the picture: update goes
 * through the layers, updateLayer fetches a child for each element with place, and apply and
 * followParent set that child up, which composes it in turn. _composedFrame remembers what is
 * already built, with a negative value for nothing. Children are borrowed from the library and go
 * back to it.
 */
#include "animateatlas/SpriteSymbol.h"

#include "animateatlas/SpriteAnimationLibrary.h"
#include "openfl/errors/Error.h"
#include "settings/content_files.h"

#include <algorithm>

namespace animateatlas::displayobject {

using openfl::display::Bitmap;
using openfl::display::DisplayObjectContainer;
using openfl::display::FrameLabel;
using openfl::errors::ArgumentError;

// One past the last frame: a first keyframe at 2 with durations 5 and 3 ends at 10. Keyframes are
// taken to follow each other without gaps.
static int endOf(const Record& layer) {
    const Array<Record> frames = readList<Record>(layer, "Frames");
    int end = frames.length > 0 ? frames[0]["index"].toInt() : 0;
    for (const Record& frame : frames) end += frame["duration"].toInt();
    return end;
}

SpriteSymbol::SpriteSymbol(Record data, Ref<SpriteAnimationLibrary> library,
                           Ref<openfl::display::BitmapData> texture)
    : _data(data), _library(library), _texture(texture),
      layerRecords(readList<Record>(data["TIMELINE"].to<Record>(), "LAYERS")) {
    for (const Record& layer : layerRecords) {
        // The longest layer decides how long the symbol is.
        frameCount = std::max(frameCount, endOf(layer));
        for (const Record& frame : readList<Record>(layer, "Frames"))
            if (const String name = frame["name"].toText(); !name.isNull())
                labels.push(make<FrameLabel>(name, frame["index"].toInt()));
    }
    // get_currentLabel and getNextLabel stop at the first match and depend on this order.
    labels.sort([](const Ref<FrameLabel>& a, const Ref<FrameLabel>& b) { return a->frame - b->frame; });
    createLayers();
    mapFrames();
}

// A single layer needs no container of its own.
void SpriteSymbol::createLayers() {
    if (numLayers < 2) return;
    for (const Record& record : layerRecords) {
        const Ref<Sprite> layer = make<Sprite>();
        layer->name = record["Layer_name"].toText();
        addChild(layer);
    }
}

Ref<DisplayObjectContainer> SpriteSymbol::getLayer(int index) {
    // A symbol without layers still answers for index 0, with itself.
    if (index < 0 || index >= std::max(numLayers, 1)) return nullptr;
    // Layers were added in the order of their records, and setBitmap adds nothing to a symbol that
    // has layers, so a child's index is the layer's index.
    return numLayers < 2 ? Ref<DisplayObjectContainer>(this)
                         : cast<DisplayObjectContainer>(getChildAt(index));
}

Array<Ref<DisplayObjectContainer>> SpriteSymbol::get_layers() {
    Array<Ref<DisplayObjectContainer>> layers;
    for (int i = 0; i < std::max(numLayers, 1); ++i) layers.push(getLayer(i));
    return layers;
}

// ---- the timeline ----

// Which keyframe is shown at which frame, kept in the records, which all symbols of this name share.
void SpriteSymbol::mapFrames() const {
    for (Record layer : layerRecords) {
        // All layers are mapped in one go, so finding the first one done means that the others are
        // too.
        if (layer.has("FrameMap")) return;
        Map<int, Record> shown;
        // A keyframe at 4 with duration 3 is entered for 4, 5 and 6. Where two overlap, the later
        // one in the list wins.
        for (const Record& frame : readList<Record>(layer, "Frames"))
            for (int i = 0; i < frame["duration"].toInt(); ++i) shown.set(frame["index"].toInt() + i, frame);
        layer.set("FrameMap", shown);
    }
}

Record SpriteSymbol::getFrameData(int layer, int frame) const {
    const Record record = getLayerData(layer);
    return record.isNull() ? record : record["FrameMap"].to<Map<int, Record>>()[frame];
}

int SpriteSymbol::set_currentFrame(int value) {
    // The remainder of a negative number is negative in C++, so the length is added: with 10
    // frames, -3 becomes 7. Above the end, 12 becomes 2 in a loop and 9 when played once.
    if (value < 0) value = (value % frameCount + frameCount) % frameCount;
    _currentFrame = _loopMode == LoopMode::PLAY_ONCE ? std::min(value, frameCount - 1) : value % frameCount;
    // Composing is the costly part and is skipped while the same frame is shown.
    if (_currentFrame != _composedFrame) update();
    return value;
}

// A symbol held at a single frame stays there, but movie clips inside it go on moving.
void SpriteSymbol::step(int direction) {
    if (_loopMode != LoopMode::SINGLE_FRAME) currentFrame = _currentFrame + direction;
    moveMovieclip_MovieClips(direction);
}

// Movie clips don't take their frame from the parent, so they are moved here, at any depth.
// Graphics in between are only passed through.
void SpriteSymbol::moveMovieclip_MovieClips(int direction) {
    if (_type == SymbolType::MOVIE_CLIP) currentFrame = _currentFrame + direction;
    for (int i = 0; i < numLayers; ++i) {
        const Ref<DisplayObjectContainer> layer = getLayer(i);
        // The count can be taken beforehand: moving a child changes that child's contents, not
        // this layer.
        for (int child = 0, count = layer->numChildren; child < count; ++child)
            if (const Ref<SpriteSymbol> symbol = cast<SpriteSymbol>(layer->getChildAt(child)))
                symbol->moveMovieclip_MovieClips(direction);
    }
}

String SpriteSymbol::set_loopMode(String value) {
    if (!LoopMode::isValid(value)) raise(make<ArgumentError>("Invalid loop mode: " + value));
    return _loopMode = value;
}

String SpriteSymbol::set_type(String value) {
    if (!SymbolType::isValid(value)) raise(make<ArgumentError>("Invalid symbol type: " + value));
    return _type = value;
}

// ---- labels ----

int SpriteSymbol::getFrame(String label) const {
    // If a name occurs more than once, the earliest frame counts.
    for (const Ref<FrameLabel>& each : labels)
        if (each->name == label) return each->frame;
    return -1;
}

// Before the first label, that counts already.
String SpriteSymbol::get_currentLabel() const {
    // With labels at 3 and 8, frames 0 to 7 belong to the first and later ones to the second.
    // Without labels the name stays null.
    String name;
    for (int i = 0; i < labels.length && (i == 0 || labels[i]->frame <= _currentFrame); ++i)
        name = labels[i]->name;
    return name;
}

String SpriteSymbol::getNextLabel(String label) const {
    // An unknown label starts the search at -1 and so finds the first one. After the last label it
    // goes round to the first.
    const int start = getFrame(label.isNull() ? currentLabel : label);
    for (const Ref<FrameLabel>& each : labels)
        if (each->frame > start) return each->name;
    return labels.length > 0 ? labels[0]->name : nullptr;
}

Array<String> SpriteSymbol::getFrameLabels() const {
    Array<String> names;
    for (const Ref<FrameLabel>& label : labels) names.push(label->name);
    return names;
}

// ---- what a frame shows ----

void SpriteSymbol::update() {
    // Symbols for single pictures have no layers, so this leaves their bitmap alone.
    for (int i = 0; i < numLayers; ++i) updateLayer(i);
    _composedFrame = _currentFrame;
}

void SpriteSymbol::updateLayer(int index) {
    const Ref<DisplayObjectContainer> layer = getLayer(index);
    const Record frame = getFrameData(index, _currentFrame);
    // Where a layer has no keyframe, the list is empty and the loop at the end clears the layer.
    const Array<Record> elements = frame.isNull() ? Array<Record>() : readList<Record>(frame, "elements");
    for (int i = 0; i < elements.length; ++i) {
        Record instance = elements[i].isNull() ? nullptr : elements[i]["SYMBOL_Instance"].to<Record>();
        if (instance.isNull()) instance = {}; // holds its place, empty
        const Ref<SpriteSymbol> symbol = place(layer, i, instance["SYMBOL_name"].toText());
        // Element i is always child i. apply has to run before followParent, which depends on the
        // type and loop mode that it sets.
        symbol->apply(instance);
        symbol->followParent(instance, _currentFrame - frame["index"].toInt());
    }
    // Children beyond the last element are left from an earlier keyframe.
    while (layer->numChildren > elements.length)
        _library->putSymbol(cast<SpriteSymbol>(layer->removeChildAt(elements.length)));
}

// The symbol at that place of a layer: the one that is there, if it has the right name.
Ref<SpriteSymbol> SpriteSymbol::place(const Ref<DisplayObjectContainer>& layer, int index,
                                      const String& name) {
    const String wanted = _library->hasSymbol(name) ? name : SpriteAnimationLibrary::BITMAP_SYMBOL_NAME;
    Ref<SpriteSymbol> present = cast<SpriteSymbol>(layer->getChildAt(index));
    // Keeping the symbol lets a movie clip run on across keyframes instead of starting again.
    if (present && present->symbolName == wanted) return present;
    if (present) {
        layer->removeChild(present);
        _library->putSymbol(present);
    }
    Ref<SpriteSymbol> symbol = _library->getSymbol(wanted);
    // Elements are placed in rising order, so the index is never past the end of the children.
    layer->addChildAt(symbol, index);
    return symbol;
}

// `age`: frames since the keyframe began that placed it.
void SpriteSymbol::followParent(const Record& instance, int age) {
    const int first = instance["firstFrame"].toInt();
    // A graphic's frame is worked out from the parent: firstFrame 2 and age 4 give 6, which the
    // setter then wraps or holds. Other types are only started here, when nothing is composed yet.
    if (_type == SymbolType::GRAPHIC)
        currentFrame = _loopMode == LoopMode::SINGLE_FRAME ? first : first + age;
    else if (_composedFrame < 0) currentFrame = 0;
}

void SpriteSymbol::reset() {
    transform.matrix = make<openfl::geom::Matrix>();
    alpha = 1;
    // With -1, even frame 0 counts as new and is composed at the next use.
    _currentFrame = 0, _composedFrame = -1;
    // Needs the library, so it must still be linked. A symbol's own bitmap stays; the next
    // setBitmap changes or removes it.
    for (int i = 0; i < numLayers; ++i)
        for (const Ref<DisplayObjectContainer> layer = getLayer(i); layer->numChildren > 0;)
            _library->putSymbol(cast<SpriteSymbol>(layer->removeChildAt(layer->numChildren - 1)));
}

// ---- one element ----

void SpriteSymbol::apply(const Record& instance) {
    setTransformationMatrix(instance["Matrix3D"].to<Record>());
    setBitmap(instance["bitmap"].to<Record>());
    setColor(instance["color"].to<Record>());
    _loopMode = instance.get("loop", LoopMode::LOOP);
    // followParent starts other types at 0 only while _composedFrame is negative, so a former
    // graphic is marked as not composed.
    const String before = _type;
    _type = instance.get<String>("symbolType", _type);
    if (before == SymbolType::GRAPHIC && _type != before) _composedFrame = -1; // starts its own run
}

void SpriteSymbol::setTransformationMatrix(const Record& matrix) {
    auto number = [&](const char* name) { return matrix[name].toFloat(); };
    // Of the 4 by 4 matrix only the flat part is used: m00 to m11 scale and turn, m30 and m31
    // move. No matrix resets the one from an earlier use.
    transform.matrix = matrix.isNull()
                           ? make<openfl::geom::Matrix>()
                           : make<openfl::geom::Matrix>(number("m00"), number("m01"), number("m10"),
                                                        number("m11"), number("m30"), number("m31"));
}

void SpriteSymbol::setBitmap(const Record& bitmap) {
    const Record region = bitmap.isNull() ? nullptr : _library->getSpriteData(bitmap["name"].toText());
    if (region.isNull() || numLayers > 0) {
        // The bitmap is only taken off and kept for the next picture.
        if (_bitmap && _bitmap->parent) removeChild(_bitmap);
        return;
    }
    if (!_bitmap) _bitmap = make<Bitmap>(_texture, openfl::display::PixelSnapping::AUTO, smoothing);
    auto number = [](const Record& record, const char* name) {
        return record.isNull() ? 0 : float(record[name].toFloat());
    };
    const float width = number(region, "w");
    const bool isTurned = region["rotated"].toBool();
    const Record position = bitmap["Position"].to<Record>();
    _bitmap->part = {number(region, "x"), number(region, "y"), width, number(region, "h")};
    // A turned picture lies on its side in the sheet. Turning it by -90 degrees about its corner
    // puts it above that corner, so it is moved down by its sheet width: a region 30 wide and 50
    // high shows as 50 by 30, moved down by 30.
    _bitmap->rotation = isTurned ? -90 : 0;
    _bitmap->x = number(position, "x");
    _bitmap->y = number(position, "y") + (isTurned ? width : 0);
    if (!_bitmap->parent) addChild(_bitmap);
}

void SpriteSymbol::setColor(const Record& color) {
    auto number = [&](const char* name, double otherwise) {
        return color.isNull() ? otherwise : color.get(name, otherwise);
    };
    // Always replaced, since a reused symbol may still carry another element's colours. Missing
    // values change nothing: factors of 1, offsets of 0.
    transform.colorTransform = make<openfl::geom::ColorTransform>(
        number("RedMultiplier", 1), number("greenMultiplier", 1), number("blueMultiplier", 1),
        number("alphaMultiplier", 1), number("redOffset", 0), number("greenOffset", 0),
        number("blueOffset", 0), number("AlphaOffset", 0));
}

} // namespace animateatlas::displayobject
