#include "platform/log.h"
#include "runtime/error.h"
#include "runtime/saves.h"
#include "runtime/std/Json.h"

#include <algorithm>
#include <charconv>
#include <vector>

// Maps are records of one field with this name. So is a record that has such a field itself.
static const Name MAP = "{map}", RECORD = "{record}";

namespace {

class Writer {
  public:
    Writer(size_t most, bool wantsAll) : most(most), wantsAll(wantsAll) {}
    std::string out;
    bool isFull = false; // some of it had no room

    // The entries of the whole have a line each, so that damage spares the others.
    void writeEntries(const Table& table, bool isWhole = false) {
        out += '{';
        bool isFirst = true;
        for (int i = 0; i < table.end(); ++i) {
            const Table::Entry& entry = table.entry(i);
            if (entry.key.isNull()) continue;
            const size_t before = out.size();
            if (isWhole) start = before, isSpent = false;
            if (!isFirst) out += ',';
            if (isWhole) out += '\n';
            haxe::Json::appendQuoted(out, entry.key.text().view());
            out += ": ";
            if (write(entry.value)) {
                isFirst = false;
                continue;
            }
            if (isFull && wantsAll) return;
            out.resize(before);
            if (isWhole || !isSpent) platform::log("Not saved: " + entry.key.text().std());
        }
        if (isWhole) out += '\n';
        out += '}';
    }

  private:
    static constexpr size_t LONGEST = 16 << 20, DEEPEST = haxe::Json::DEEPEST / 2;

    // Values may hold themselves, and the same one many times over.
    bool isTooLong(size_t more = 0) {
        const size_t size = out.size() + more;
        isFull |= size > most;
        const size_t longest =
            wantsAll ? LONGEST : (most - std::min(most, start)) / 2; // the others need room too
        return isSpent = isSpent || size > most || size - start > longest;
    }
    bool isInItself(const Value& value) const {
        return std::find(around.begin(), around.end(), value.rawBody()) != around.end();
    }

    // False for what can't be saved: functions, objects, and what would never end.
    bool write(const Value& value) {
        switch (value.kind()) {
        case Value::Kind::Null:
        case Value::Kind::Bool:
        case Value::Kind::Int: out += haxe::Json::stringify(value).view(); return !isTooLong();
        case Value::Kind::String:
            if (isTooLong(value.text().view().size())) return false;
            haxe::Json::appendQuoted(out, value.text().view());
            return !isTooLong();
        case Value::Kind::Float: writeFloat(value.rawFloat()); return true;
        case Value::Kind::Array:
        case Value::Kind::Map:
        case Value::Kind::Record: break;
        default: return false;
        }
        if (isTooLong() || around.size() == DEEPEST || isInItself(value) || !hasTextKeys(value)) return false;
        around.push_back(value.rawBody());
        if (value.kind() == Value::Kind::Array) writeList(value.to<Array<>>());
        else writeTable(value);
        around.pop_back();
        return !isTooLong();
    }

    static bool hasTextKeys(const Value& value) {
        if (value.kind() != Value::Kind::Map) return true;
        for (const Value& key : value.to<Map<Value>>().keys())
            if (!key.isText()) return false;
        return true;
    }

    void writeFloat(double number) {
        if (std::isnan(number)) out += "null";
        if (std::isinf(number)) out += number > 0 ? "1e999" : "-1e999";
        if (!std::isfinite(number)) return;
        char digits[32];
        std::string_view text(digits, size_t(std::to_chars(digits, std::end(digits), number).ptr - digits));
        out += text;
        if (text.find_first_of(".e") == text.npos) out += ".0";
    }

    void writeList(const Array<>& list) {
        out += '[';
        for (int i = 0; i < list.length && !isTooLong(); ++i) {
            if (i) out += ',';
            const size_t before = out.size();
            if (write(list[i])) continue;
            out.resize(before);
            out += "null";
        }
        out += ']';
    }

    void writeTable(const Value& value) {
        Record record = value.to<Record>();
        const bool isMap = record.isNull(), looksLikeMap = !isMap && (record.has(MAP) || record.has(RECORD));
        if (isMap) out += "{\"{map}\": ";
        if (looksLikeMap) out += "{\"{record}\": ";
        writeEntries(isMap ? static_cast<MapBody*>(value.rawBody())->table : record.getBody()->table);
        if (isMap || looksLikeMap) out += '}';
    }

    const size_t most;                    // letters of the whole
    const bool wantsAll;                  // what has no room isn't left out: nothing is worth going on with
    bool isSpent = false;                 // the entry of the whole has become too long, and goes altogether
    size_t start = 0;                     // of the entry of the whole
    std::vector<const Counted*> around{}; // what the present value lies in
};

} // namespace

std::string saves::encode(const Record& data, size_t longest, bool* isTooLong) {
    Writer writer(longest, isTooLong);
    writer.writeEntries(data.getBody()->table, true);
    if (isTooLong) *isTooLong = writer.isFull;
    return writer.out + '\n';
}

Record saves::salvage(const String& text, Array<String>& lost) {
    Record data;
    for (const String& line : text.split("\n")) {
        String entry = line.trim();
        if (entry.endsWith(",")) entry = entry.substr(0, entry.length - 1);
        if (!entry.startsWith("\"")) continue;
        try {
            const Record read = decode("{" + entry + "}");
            for (const String& name : read.fields()) data.set(name, read[name]);
        } catch (const std::exception&) {
            const int end = entry.indexOf("\"", 1);
            if (end > 1) lost.push(entry.substring(1, end)); // else it is cut within its name
        }
    }
    return data;
}

// The parsed form with its maps put back.
static Value restored(const Value& value) {
    if (value.kind() == Value::Kind::Array) {
        Array<> list = value.to<Array<>>();
        for (int i = 0; i < list.length; ++i) list.set(i, restored(list[i]));
        return list;
    }
    if (value.kind() != Value::Kind::Record) return value;
    Record record = value.to<Record>();
    bool isMap = record.has(MAP), isWrapped = isMap || record.has(RECORD);
    if (isWrapped) record = record.get(isMap ? MAP : RECORD).to<Record>();
    if (record.isNull()) raise("a map is damaged");
    Map<String> map;
    for (const String& key : record.fields()) {
        Value entry = restored(record[key]);
        if (isMap) map.set(key, entry);
        else record.set(key, entry);
    }
    return isMap ? Value(map) : Value(record);
}

Record saves::decode(const String& text) {
    Value data = restored(haxe::Json::parse(text));
    if (data.kind() != Value::Kind::Record) raise("it holds no record");
    return data.to<Record>();
}
