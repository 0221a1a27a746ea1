/*
 * Holds what an exported atlas contains and lends out the symbols that play it. The constructor
 * reads the symbols, then the sheet, and checks the limits before any symbol object exists.
 * createAnimation wraps one symbol in a clip; from then on the symbols themselves come back here
 * for nested symbols and for the data of pictures. Symbols no longer shown wait in a pool under
 * their name.
 */
#include "animateatlas/SpriteAnimationLibrary.h"

#include "animateatlas/SpriteMovieClip.h"
#include "animateatlas/limits.h"
#include "openfl/errors/Error.h"
#include "settings/content_files.h"

namespace animateatlas::displayobject {

SpriteAnimationLibrary::SpriteAnimationLibrary(Record animationData, Record atlasData,
                                               Ref<openfl::display::BitmapData> texture)
    : _texture(texture) {
    readSymbols(animationData);
    readSheet(atlasData);
    // Comes last because it looks at the symbols as prepare leaves them. A symbol that contained
    // itself would have no end once its contents were built.
    checkLimits(_symbolData);
}

// ---- the files ----

// Files list the uppermost layer first; it is drawn last. Placed pictures become symbols like all others.
static Record prepare(const Record& symbol) {
    Record timeline = symbol["TIMELINE"].to<Record>();
    if (timeline.isNull()) raise(make<openfl::errors::Error>("a symbol has no timeline"));
    Array<Record> layers = readList<Record>(timeline, "LAYERS");
    // The mark is kept in the record itself, so a timeline that comes here twice is not turned
    // back.
    if (!timeline["sortedForRender"].toBool()) layers.reverse();
    timeline.set("sortedForRender", true);
    for (const Record& layer : layers) {
        for (const Record& frame : readList<Record>(layer, "Frames")) {
            Array<Record> elements = readList<Record>(frame, "elements");
            for (int i = 0; i < elements.length; ++i) {
                Value bitmap = elements[i].isNull() ? Value() : elements[i]["ATLAS_SPRITE_instance"];
                if (bitmap.isNull()) continue;
                // Takes the element's place at the same index, so the drawing order stays.
                // SpriteSymbol::apply later finds the picture under "bitmap".
                Record instance = {{"SYMBOL_name", SpriteAnimationLibrary::BITMAP_SYMBOL_NAME},
                                   {"bitmap", bitmap},
                                   {"symbolType", SymbolType::GRAPHIC}};
                elements.set(i, {{"SYMBOL_Instance", instance}});
            }
        }
    }
    return symbol;
}

void SpriteAnimationLibrary::readSymbols(const Record& data) {
    auto add = [this](const Record& symbol) {
        if (symbol.isNull()) raise(make<openfl::errors::Error>("a symbol is missing"));
        const String name = symbol["SYMBOL_name"].text();
        _symbolData.set(name, prepare(symbol));
        return name;
    };
    // Without a positive rate in the file, the default of 24 stays.
    if (const Record metadata = data["metadata"].to<Record>(); !metadata.isNull())
        if (const double rate = metadata["framerate"].toFloat(); rate > 0) frameRate = rate;
    if (const Record dictionary = data["SYMBOL_DICTIONARY"].to<Record>(); !dictionary.isNull())
        for (const Record& symbol : readList<Record>(dictionary, "Symbols")) add(symbol);
    // Added after the dictionary, so the main animation wins over a symbol there with the same
    // name.
    _defaultSymbolName = add(data["ANIMATION"].to<Record>());
    // Without layers, because setBitmap shows pictures only in symbols that have none.
    add({{"SYMBOL_name", BITMAP_SYMBOL_NAME}, {"TIMELINE", Record{{"LAYERS", Array<>()}}}});
}

void SpriteAnimationLibrary::readSheet(const Record& data) {
    const Record atlas = data["ATLAS"].to<Record>();
    if (atlas.isNull()) return;
    int missing = 0;
    for (const Record& entry : readList<Record>(atlas, "SPRITES")) {
        const Record sprite = entry.isNull() ? nullptr : entry["SPRITE"].to<Record>();
        if (sprite.isNull()) continue;
        const double x = sprite["x"].toFloat(), y = sprite["y"].toFloat(), width = sprite["w"].toFloat(),
                     height = sprite["h"].toFloat();
        // A region has to lie wholly on the sheet: x = 1000 and w = 30 reach 1030, too far for a
        // sheet 1024 wide. Such a picture is left out, and elements that name it show nothing.
        const bool isInside = x >= 0 && y >= 0 && width > 0 && height > 0 && x + width <= _texture->width &&
                              y + height <= _texture->height;
        if (isInside) _atlas.set(sprite["name"].text(), sprite);
        else missing++;
    }
    if (missing > 0) trace("The sheet of a texture atlas is too small for "_s + missing + " of its pictures");
}

// ---- symbols ----

Ref<SpriteMovieClip> SpriteAnimationLibrary::createAnimation(bool noAntialiasing, String symbolName) {
    // Has to be set before getSymbol, which hands it to new symbols. Nested ones are made later,
    // while frames are composed, and get it from the same field.
    smoothing = !noAntialiasing;
    if (symbolName.isNull()) symbolName = _defaultSymbolName;
    if (!hasSymbol(symbolName)) raise(make<openfl::errors::ArgumentError>("Symbol not found: " + symbolName));
    return make<SpriteMovieClip>(getSymbol(symbolName));
}

Array<String> SpriteAnimationLibrary::getAnimationNames(String prefix) const {
    Array<String> names;
    // The symbol for single pictures is internal and is not listed.
    for (const String& name : _symbolData.keys())
        if (name != BITMAP_SYMBOL_NAME && name.startsWith(prefix.view())) names.push(name);
    names.sort([](const String& a, const String& b) {
        const String first = a.toLowerCase(), second = b.toLowerCase();
        return first < second ? -1 : second < first ? 1 : 0;
    });
    return names;
}

Ref<SpriteSymbol> SpriteAnimationLibrary::getSymbol(String name) {
    if (Array<Ref<SpriteSymbol>> waiting = getSymbolPool(name); waiting.length > 0) {
        Ref<SpriteSymbol> symbol = waiting.pop();
        // A waiting symbol has lost its link to the library and needs it again before it can
        // compose a frame.
        symbol->setLibrary(this);
        return symbol;
    }
    Ref<SpriteSymbol> symbol = make<SpriteSymbol>(getSymbolData(name), this, _texture);
    symbol->smoothing = smoothing;
    return symbol;
}

// Those that wait don't hold the library: it holds them.
void SpriteAnimationLibrary::putSymbol(Ref<SpriteSymbol> symbol) {
    if (!symbol) return;
    // Must come before the link is cut: reset gives nested symbols back through the library.
    symbol->reset();
    symbol->setLibrary(nullptr);
    getSymbolPool(symbol->symbolName).push(symbol);
}

// Makes an empty pool at the first request. getSymbol pops from the returned array and putSymbol
// pushes onto it, so it has to share its storage with the one in the map.
Array<Ref<SpriteSymbol>> SpriteAnimationLibrary::getSymbolPool(String name) {
    if (!_symbolPool.exists(name)) _symbolPool.set(name, {});
    return _symbolPool[name];
}

} // namespace animateatlas::displayobject
