/*
 * Writes values as JSON text. Writer appends everything to one string, `out`, and write() comes
 * back to itself through writeList() and writeEntries() for each level. The replacer gets a value
 * before its kind is looked at, so it can swap a whole branch. separate() runs before each element
 * and close() after the last, which puts commas and line breaks in their places.
 */
#include "runtime/error.h"
#include "runtime/std/Json.h"

namespace haxe {

void Json::appendQuoted(std::string& out, std::string_view text) {
    // Paired by position: the line feed at 2 in SPECIAL is written as a backslash and the "n" at 2
    // in LETTERS.
    static constexpr std::string_view SPECIAL = "\"\\\n\r\t\b\f", LETTERS = "\"\\nrtbf";
    out += '"';
    for (size_t from = 0; from < text.size();) {
        // Plain stretches are copied whole. With no special character left, `to` is the size of
        // the text, and `from` then passes it and ends the loop.
        size_t to = std::min(text.find_first_of(SPECIAL, from), text.size());
        out += text.substr(from, to - from);
        if (to < text.size()) (out += '\\') += LETTERS[SPECIAL.find(text[to])];
        from = to + 1;
    }
    out += '"';
}

namespace {

class Writer {
  public:
    Writer(const Function& replacer, const String& indent) : replacer(replacer), indent(indent) {}
    std::string out;

    void write(const Value& key, const Value& given, int depth) {
        if (depth > Json::DEEPEST) raise("JSON: too many levels, or a value that contains itself");
        Room::needText(out.size());
        Value value = replacer ? replacer(key, given) : given;
        switch (value.kind()) {
        case Value::Kind::Bool:
        case Value::Kind::Int: out += value.text().view(); break;
        // JSON has no way to write infinity or NaN.
        case Value::Kind::Float: out += std::isfinite(value.rawFloat()) ? value.text().view() : "null"; break;
        case Value::Kind::String: Json::appendQuoted(out, value.text().view()); break;
        case Value::Kind::Array: writeList(value.to<Array<>>(), depth); break;
        case Value::Kind::Map: writeEntries(static_cast<MapBody*>(value.rawBody())->table, depth); break;
        case Value::Kind::Record:
            writeEntries(static_cast<RecordBody*>(value.rawBody())->table, depth);
            break;
        // Not for null alone: functions, class instances and enum values end here too.
        default: out += "null";
        }
    }

  private:
    void writeList(const Array<>& list, int depth) {
        out += '[';
        for (int i = 0; i < list.length; ++i) {
            separate(i == 0, depth + 1);
            write(i, list[i], depth + 1);
        }
        close(list.length == 0, ']', depth);
    }

    void writeEntries(const Table& table, int depth) {
        out += '{';
        bool isFirst = true;
        for (int i = 0; i < table.end(); ++i) {
            const Table::Entry entry = table.entry(i); // a replacer may change the table
            // Entries without a key are skipped, so the first one written need not be at 0. That
            // is why `isFirst` is kept instead of testing `i`.
            if (entry.key.isNull()) continue;
            separate(isFirst, depth + 1);
            isFirst = false;
            Json::appendQuoted(out, entry.key.text().view());
            out += indent.isNull() ? ":" : ": ";
            write(entry.key, entry.value, depth + 1);
        }
        close(isFirst, '}', depth);
    }

    void separate(bool isFirst, int depth) {
        if (!isFirst) out += ',';
        startLine(depth);
    }
    void close(bool isEmpty, char bracket, int depth) {
        // An empty list or record closes on the same line, as "[]" or "{}".
        if (!isEmpty) startLine(depth);
        out += bracket;
    }
    void startLine(int depth) {
        if (indent.isNull()) return;
        out += '\n';
        for (int i = 0; i < depth; ++i) out += indent.view();
    }

    // References, so the replacer and the indent must outlive the writer.
    const Function& replacer;
    const String& indent;
};

} // namespace

String Json::stringify(const Value& value, const Function& replacer, const String& indent) {
    Writer writer(replacer, indent);
    writer.write("", value, 0);
    return writer.out;
}

} // namespace haxe
