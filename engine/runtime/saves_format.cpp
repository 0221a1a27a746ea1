#include "platform/log.h"
#include "runtime/error.h"
#include "runtime/saves.h"
#include "runtime/std/Json.h"

#include <charconv>

// Maps are records of one field with this name. So is a record that has such a field itself.
static const Name MAP = "{map}", RECORD = "{record}";

static void write(std::string& out, const Value& value, int depth);

static bool canBeSaved(const Value& value) {
    switch (value.kind()) {
    case Value::Kind::Null:
    case Value::Kind::Bool:
    case Value::Kind::Int:
    case Value::Kind::Float:
    case Value::Kind::String:
    case Value::Kind::Array:
    case Value::Kind::Record: return true;
    case Value::Kind::Map:
        for (const Value& key : value.to<Map<Value>>().keys())
            if (!key.isText()) return false;
        return true;
    default: return false;
    }
}

static void writeFloat(std::string& out, double number) {
    if (std::isinf(number)) out += number > 0 ? "1e999" : "-1e999";
    if (!std::isfinite(number)) return;
    char digits[32];
    std::string_view text(digits, size_t(std::to_chars(digits, std::end(digits), number).ptr - digits));
    out += text;
    if (text.find_first_of(".e") == text.npos) out += ".0";
}

static void writeEntries(std::string& out, const Table& table, int depth) {
    out += '{';
    bool isFirst = true;
    for (int i = 0; i < table.end(); ++i) {
        const Table::Entry& entry = table.entry(i);
        if (entry.key.isNull()) continue;
        if (!canBeSaved(entry.value)) {
            platform::log(("Not saved: " + entry.key.toText() + ", " + entry.value.text()).view());
            continue;
        }
        out += isFirst ? "\n" : ",\n";
        isFirst = false;
        haxe::Json::appendQuoted(out, entry.key.text().view());
        out += ": ";
        write(out, entry.value, depth + 1);
    }
    out += '}';
}

static void write(std::string& out, const Value& value, int depth) {
    if (depth > haxe::Json::DEEPEST / 2) raise("a value contains itself");
    switch (value.kind()) {
    case Value::Kind::Float:
        if (std::isnan(value.rawFloat())) out += "null";
        else writeFloat(out, value.rawFloat());
        break;
    case Value::Kind::Array: {
        Array<> list = value.to<Array<>>();
        out += '[';
        for (int i = 0; i < list.length; ++i) {
            if (i) out += ',';
            write(out, canBeSaved(list[i]) ? list[i] : Value(), depth + 1);
        }
        out += ']';
        break;
    }
    case Value::Kind::Map:
        out += "{\"{map}\": ";
        writeEntries(out, static_cast<MapBody*>(value.rawBody())->table, depth);
        out += '}';
        break;
    case Value::Kind::Record: {
        Record record = value.to<Record>();
        bool looksLikeMap = record.has(MAP) || record.has(RECORD);
        if (looksLikeMap) out += "{\"{record}\": ";
        writeEntries(out, record.getBody()->table, depth);
        if (looksLikeMap) out += '}';
        break;
    }
    default: out += haxe::Json::stringify(value).view();
    }
}

std::string saves::encode(const Record& data) {
    std::string out;
    write(out, data, 0);
    return out + '\n';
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
