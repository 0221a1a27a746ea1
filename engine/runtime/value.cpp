/*
 * Converts, compares and writes out dynamic values. Kinds that don't fit a conversion become false
 * or 0, and Floats pass through wholeNumber on their way to Bool and Int. Value::text shares the
 * block of a text value and gives other kinds to a Writer, which walks lists, maps and records
 * recursively into one string.
 */
#include "runtime/value.h"

#include <charconv>
#include <cmath>

int wholeNumber(double number) {
    if (number >= -2147483648.0 && number <= 2147483647.0) return int(number);
    if (!std::isfinite(number)) return 0;
    // Keeps the low 32 bits: 3000000000 becomes -1294967296. The step through int64_t matters, as
    // turning a negative double straight into an unsigned type is undefined. NaN fails both range
    // tests above and has already left as 0.
    double low = std::fmod(std::trunc(number), 4294967296.0);
    return int(uint32_t(int64_t(low)));
}

bool Value::toBool() const {
    switch (kind_) {
    case Kind::Bool: return data.flag;
    case Kind::Int: return data.whole != 0;
    // Cut to a whole number first, so 0.5 counts as false, and so does NaN.
    case Kind::Float: return wholeNumber(data.number) != 0;
    default: return false;
    }
}

int Value::toInt() const {
    switch (kind_) {
    case Kind::Bool: return data.flag;
    case Kind::Int: return data.whole;
    case Kind::Float: return wholeNumber(data.number);
    default: return 0;
    }
}

bool Value::equals(const Value& a, const Value& b) {
    if (a.kind_ == b.kind_) {
        switch (a.kind_) {
        case Kind::Null: return true;
        case Kind::Bool: return a.data.flag == b.data.flag;
        case Kind::Int: return a.data.whole == b.data.whole;
        case Kind::Float: return a.data.number == b.data.number;
        case Kind::String:
            return a.data.body == b.data.body ||
                   static_cast<TextBody*>(a.data.body)->view() == static_cast<TextBody*>(b.data.body)->view();
        case Kind::Function: return a.to<::Function>() == b.to<::Function>();
        default: return a.data.body == b.data.body;
        }
    }
    // Int and Float meet as doubles, which hold every 32-bit number exactly, so 1 equals 1.0. A
    // Bool is not a number here: true differs from 1.
    return a.isNumber() && b.isNumber() && a.toFloat() == b.toFloat();
}

static String numberText(double number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
    char digits[32];
    // As "%.15g" writes it, but a decimal point everywhere in the world.
    char* end = std::to_chars(digits, std::end(digits), number, std::chars_format::general, 15).ptr;
    // Fifteen digits hide rounding noise: 0.1 + 0.2 reads "0.3". to_chars writes no closing zero,
    // hence the explicit length.
    return std::string_view(digits, size_t(end - digits));
}

String objectText(const Value& value); // with the registry, which knows names and toString()

namespace {

// A structure may contain itself, even several times: past this depth and this length its text is cut off.
class Writer {
  public:
    explicit Writer(size_t longest) : longest(longest) {}

    void append(const Value& value, int depth) {
        // A list that holds only itself opens 33 brackets, for depths 0 to 32, then gets one "…".
        // Holding itself twice would double the branches at each depth, so the length limit is
        // needed as well.
        if (depth > DEEPEST || (depth > 0 && isFull())) {
            if (!out.ends_with("…")) out += "…";
            return;
        }
        switch (value.kind()) {
        case Value::Kind::Null: out += "null"; break;
        case Value::Kind::Bool: out += value.rawBool() ? "true" : "false"; break;
        case Value::Kind::Int: out += std::to_string(value.rawInt()); break;
        case Value::Kind::Float: out += numberText(value.rawFloat()).view(); break;
        case Value::Kind::String: out += static_cast<TextBody*>(value.rawBody())->view(); break;
        case Value::Kind::Array: {
            const ArrayBody* list = static_cast<ArrayBody*>(value.rawBody());
            out += '[';
            for (int i = 0; i < list->size() && !isFull(); ++i) {
                if (i) out += ',';
                append(list->at(i), depth + 1);
            }
            out += ']';
            break;
        }
        case Value::Kind::Map:
            appendEntries(static_cast<MapBody*>(value.rawBody())->table, "[", " => ", "]", depth);
            break;
        case Value::Kind::Record:
            appendEntries(static_cast<RecordBody*>(value.rawBody())->table, "{", ": ", "}", depth);
            break;
        case Value::Kind::Function: out += "<function>"; break;
        default: out += objectText(value).view();
        }
    }

    std::string out;

  private:
    // Tested between pieces, not within them, so a long text inside a list can take the result
    // past the limit, and closing brackets still follow.
    bool isFull() const { return out.size() > longest; }

    void appendEntries(const Table& table, const char* open, const char* between, const char* close,
                       int depth) {
        out += open;
        bool first = true;
        for (int i = 0; i < table.end() && !isFull(); ++i) {
            const Table::Entry& entry = table.entry(i);
            // Entries with a null key are passed over, so the index can't tell which written entry
            // is the first; the flag does.
            if (entry.key.isNull()) continue;
            if (!first) out += ", ";
            first = false;
            append(entry.key, depth + 1);
            out += between;
            append(entry.value, depth + 1);
        }
        out += close;
    }

    static constexpr int DEEPEST = 32;
    const size_t longest;
};

} // namespace

String Value::text(size_t longest) const {
    if (kind_ == Kind::String) return ::String::of(static_cast<TextBody*>(data.body));
    Writer writer(longest);
    writer.append(*this, 0);
    return writer.out;
}
