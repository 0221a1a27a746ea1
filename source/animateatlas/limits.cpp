/*
 * Measures how much work the symbols of an atlas ask for, and raises an error when one asks too
 * much. checkLimits hands each name to one Counter, which walks the nested symbols depth first and
 * keeps finished counts, so that later names can reuse them.
 */
#include "animateatlas/limits.h"

#include "openfl/errors/Error.h"
#include "settings/content_files.h"

#include <algorithm>
#include <unordered_map>

namespace animateatlas {

namespace {

constexpr double LONGEST_TIMELINE = 20'000, MOST_PARTS = 5'000'000;
constexpr int DEEPEST_NESTING = 100;

class Counter {
  public:
    explicit Counter(const Map<String, Record>& symbols) : symbols(symbols) {}

    // Of one frame at most, nested symbols included.
    double partsOf(const String& name, int depth = 0) {
        const Record symbol = symbols[name];
        if (symbol.isNull()) return 1;
        // The mark goes in before the children are counted, so meeting it again on the way down
        // means a cycle, while a finished count is returned at once.
        auto [known, isNew] = counts.try_emplace(name.std(), BEING_COUNTED);
        if (!isNew && known->second != BEING_COUNTED) return known->second;
        if (!isNew) refuse(name, "contains itself");
        if (depth > DEEPEST_NESTING) refuse(name, "is nested too deeply");

        // The symbol itself is 1 and each layer adds its fullest frame: two layers with at most 3
        // and 2 bitmaps make 1 + 3 + 2 = 6 parts, so 1,000 frames of it weigh 6,000.
        double parts = 1, frames = 0;
        for (const Record& layer : readList<Record>(symbol["TIMELINE"].to<Record>(), "LAYERS")) {
            double most = 0;
            for (const Record& frame : readList<Record>(layer, "Frames")) {
                frames = std::max(frames, double(frame["index"].toInt()) + frame["duration"].toInt());
                most = std::max(most, partsOf(readList<Record>(frame, "elements"), depth));
            }
            parts += most;
        }
        if (frames > LONGEST_TIMELINE) refuse(name, "is too long");
        if (frames * parts > MOST_PARTS) refuse(name, "has too many parts");
        // Looked up anew, since counting the children may have rehashed the map and made the
        // iterator known invalid.
        return counts[name.std()] = parts;
    }

  private:
    double partsOf(const Array<Record>& elements, int depth) {
        double parts = 0;
        for (const Record& element : elements) {
            const Record instance = element.isNull() ? nullptr : element["SYMBOL_Instance"].to<Record>();
            parts += instance.isNull() ? 1 : partsOf(instance["SYMBOL_name"].text(), depth + 1);
        }
        return parts;
    }

    [[noreturn]] static void refuse(const String& name, const char* reason) {
        raise(make<openfl::errors::Error>("the symbol \"" + name + "\" " + reason));
    }

    static constexpr double BEING_COUNTED = -1;
    const Map<String, Record>& symbols;
    std::unordered_map<std::string, double> counts;
};

} // namespace

void checkLimits(const Map<String, Record>& symbols) {
    Counter counter(symbols);
    for (const String& name : symbols.keys()) counter.partsOf(name);
}

} // namespace animateatlas
