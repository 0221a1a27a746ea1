// Runs regular expressions with PCRE2, which needs the width of its characters before its header
// is included. The constructor compiles the pattern once; each search then goes through `find`,
// which writes the places of the groups to `result` and keeps the text in `subject`. `matched` and
// its relatives read these two, so they speak of the latest search only. `replace`, `split` and
// `map` share the walk in `eachMatch`. Places are bytes inside and become characters only at the
// public methods.
#define PCRE2_CODE_UNIT_WIDTH 8
#include "runtime/std/EReg.h"

#include "runtime/script_call.h"

#include <pcre2.h>

static uint32_t flagsOf(std::string_view options) {
    // With the second flag, bytes that are no valid UTF-8 never match, instead of making the
    // search fail. Unknown letters in the options are ignored, and "g" is read by the constructor.
    uint32_t flags = PCRE2_UTF | PCRE2_MATCH_INVALID_UTF;
    for (char option : options) {
        if (option == 'i') flags |= PCRE2_CASELESS;
        if (option == 'm') flags |= PCRE2_MULTILINE;
        if (option == 's') flags |= PCRE2_DOTALL;
    }
    return flags;
}

[[noreturn]] static void fail(int number) {
    unsigned char text[256];
    pcre2_get_error_message(number, text, sizeof text);
    raise("Regular expression: "_s + reinterpret_cast<const char*>(text));
}

static PCRE2_SPTR bytes(std::string_view text) { return reinterpret_cast<PCRE2_SPTR>(text.data()); }
static pcre2_match_data* data(void* result) { return static_cast<pcre2_match_data*>(result); }

EReg::EReg(const String& pattern, const String& options) : everywhere(options.contains("g")) {
    int error;
    size_t place;
    pcre2_code* compiled = pcre2_compile(bytes(pattern.view()), pattern.view().size(),
                                         flagsOf(options.view()), &error, &place, nullptr);
    if (!compiled) fail(error);
    pcre2_jit_compile(compiled, PCRE2_JIT_COMPLETE); // where the machine has none, matching is only slower
    code = compiled;
    // Sized by the pattern: one pair of places for the whole match and one for each group, which
    // is the count that `group` and `replace` check against.
    result = pcre2_match_data_create_from_pattern(compiled, nullptr);
}

EReg::~EReg() {
    pcre2_match_data_free(data(result));
    pcre2_code_free(static_cast<pcre2_code*>(code));
}

bool EReg::find(const String& text, size_t from, size_t end) {
    // The whole text up to `end` is handed over with `from` as an offset, so "^" and a look behind
    // still see what lies before `from`, while nothing after `end` exists for the pattern.
    int found =
        pcre2_match(static_cast<pcre2_code*>(code), bytes(text.view()), end, from, 0, data(result), nullptr);
    if (found < 0 && found != PCRE2_ERROR_NOMATCH) fail(found);
    // The places in `result` are offsets into this text, so both must change together. Null marks
    // that there is nothing to read.
    subject = found < 0 ? String() : text;
    return found >= 0;
}

EReg::Range EReg::group(int index) const {
    if (subject.isNull()) raise("There was no match");
    if (index < 0 || uint32_t(index) >= pcre2_get_ovector_count(data(result)))
        raise("There is no group "_s + index);
    const size_t* ranges = pcre2_get_ovector_pointer(data(result));
    return {ranges[2 * index], ranges[2 * index + 1]};
}

// Characters before a byte.
static int positionOf(const String& text, size_t byte) { return String(text.view().substr(0, byte)).length; }

bool EReg::matchSub(const String& text, int position, int length) {
    if (text.isNull()) throwNullReference();
    // A position outside the text is no match, and it forgets the last one too.
    if (position < 0 || position > text.length) return subject = nullptr, false;
    // From characters to bytes: in "äb" position 1 becomes byte 2, as "ä" takes two.
    size_t from = text.substr(0, position).view().size();
    return find(text, from,
                length < 0 ? text.view().size() : from + text.substr(position, length).view().size());
}

Value EReg::matched(int index) const {
    Range range = group(index);
    return range.start == PCRE2_UNSET ? Value() : Value(range.in(subject));
}

// Both sides refer to the whole text, even where `matchSub` searched only a part of it.
String EReg::matchedLeft() const { return subject.view().substr(0, group(0).start); }
String EReg::matchedRight() const { return subject.view().substr(group(0).end); }

Record EReg::matchedPos() const {
    Range range = group(0);
    return {{"pos", positionOf(subject, range.start)}, {"len", String(range.in(subject)).length}};
}

template <class Action> size_t EReg::eachMatch(const String& text, Action action) {
    size_t done = 0, size = text.view().size();
    // `from` may equal `size`, as an empty match can lie at the very end.
    for (size_t from = 0; from <= size && find(text, from, size);) {
        ScriptCall::attend();
        Range match = group(0);
        action(done, match);
        done = match.end;
        from = match.end;
        // Without this step the same empty match would be found forever. Bytes of the form
        // 10xxxxxx continue a UTF-8 character and are skipped with it. `done` stays behind, so the
        // character passed over is kept: with "g", replacing "x*" by "-" turns "ab" into "-a-b-".
        if (match.start == match.end) // an empty match: on to the next character
            do ++from;
            while (from < size && (text.view()[from] & 0xC0) == 0x80);
        if (!everywhere) break;
    }
    return done;
}

String EReg::replace(const String& text, const String& by) {
    std::string out;
    size_t done = eachMatch(text, [&](size_t before, Range match) {
        out += text.view().substr(before, match.start - before);
        std::string_view pattern = by.view();
        for (size_t i = 0; i < pattern.size(); ++i) {
            // Zero unless a "$" with something after it stands here, so a "$" at the end is taken
            // as it is.
            char next = pattern[i] == '$' && i + 1 < pattern.size() ? pattern[i + 1] : 0;
            // One digit only: "$12" is group 1 followed by "2". A digit without a group leaves the
            // "$" in place.
            if (next >= '0' && next <= '9' && uint32_t(next - '0') < pcre2_get_ovector_count(data(result))) {
                out += matched(next - '0').toText().view(), ++i;
            } else {
                out += pattern[i];
                if (next == '$') ++i;
            }
            Room::needText(out.size());
        }
    });
    return out.append(text.view().substr(done));
}

Array<String> EReg::split(const String& text) {
    Array<String> pieces;
    size_t done = eachMatch(text, [&](size_t before, Range match) {
        pieces.push(text.view().substr(before, match.start - before));
    });
    // The rest is always a piece. "," splits "a,,b" into "a", "" and "b" with "g", but into "a"
    // and ",b" without.
    pieces.push(text.view().substr(done));
    return pieces;
}

String EReg::map(const String& text, const Function& change) {
    std::string out;
    size_t done = eachMatch(text, [&](size_t before, Range match) {
        out += text.view().substr(before, match.start - before);
        // `change` may search with this same expression: `match` is a copy, so the walk still goes
        // on from the right place.
        out += change(this).text().view();
        Room::needText(out.size());
    });
    return out.append(text.view().substr(done));
}

String EReg::escape(const String& text) {
    std::string out;
    for (char c : text.view()) {
        if (std::string_view("\\^$.|?*+()[]{}-#").find(c) != std::string_view::npos) out += '\\';
        out += c;
    }
    return out;
}
