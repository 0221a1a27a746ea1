/*
 * Keeps UTF-8 text in counted heap blocks and carries out the text methods of scripts on it. A
 * String holds one block or null, and copies share it; append grows a block in place only while it
 * has a single holder. Scripts count characters but storage counts bytes, so methods turn
 * positions into offsets with byteOf, work on views, and turn results back with positionOf. Name
 * maps equal texts to one permanent String.
 */
#include "platform/files/letter_case.h"
#include "runtime/error.h"
#include "runtime/script_call.h"
#include "runtime/value.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <unordered_map>

TextBody::TextBody(std::string_view text, std::string_view more)
    : size(uint32_t(text.size() + more.size())), capacity(size) {
    text.copy(characters, text.size());
    more.copy(characters + text.size(), more.size());
    characters[size] = 0;
}

TextBody* TextBody::create(std::string_view text, std::string_view more) {
    if (text.empty() && more.empty()) { // most texts of most objects
        // Empty texts share this block. The static pointer keeps a count of its own, so append
        // sees more than one holder and doesn't write into it.
        static TextBody* const nothing = make({}, {});
        nothing->retain();
        return nothing;
    }
    return make(text, more);
}

TextBody* TextBody::make(std::string_view text, std::string_view more) {
    const size_t size = sizeof(TextBody) + text.size() + more.size();
    Room::needText(size);
    void* place = std::malloc(size);
    if (!place) throw std::bad_alloc();
    Room::take(size);
    return new (place) TextBody(text, more);
}

static bool startsCharacter(char byte) { return (byte & 0xC0) != 0x80; }
static int countCharacters(std::string_view text) {
    return int(std::count_if(text.begin(), text.end(), startsCharacter));
}

TextBody* TextBody::extend(TextBody* text, std::string_view more) {
    if (more.size() > text->capacity - text->size) {
        // Doubling the needed size keeps repeated appends linear overall: a full block of 10 bytes
        // that gets 5 more moves to a capacity of 30.
        uint32_t capacity = uint32_t((text->size + more.size()) * 2);
        void* moved = std::realloc(static_cast<void*>(text), sizeof(TextBody) + capacity);
        if (!moved) throw std::bad_alloc();
        text = static_cast<TextBody*>(moved);
        Room::take(capacity - text->capacity);
        text->capacity = capacity;
    }
    more.copy(text->characters + text->size, more.size());
    text->size += uint32_t(more.size());
    text->characters[text->size] = 0;
    // A known length only needs the characters of the new bytes; -1 stays, to be counted on
    // demand. The hash is dropped, as 0 means not computed.
    if (text->length >= 0) text->length += countCharacters(more);
    text->hash = 0;
    return text;
}

void TextBody::unused() {
    // Gives back what make and extend took together, so capacity must be read before the
    // destructor runs.
    Room::give(sizeof(TextBody) + capacity);
    this->~TextBody();
    std::free(this);
}

uint32_t String::hash() const {
    if (!body) return 0;
    if (!body->hash) {
        uint32_t hash = 2166136261u;
        for (unsigned char c : view()) hash = (hash ^ c) * 16777619u;
        // A text that really hashes to 0 is stored as 1, or it would be hashed anew at each call.
        body->hash = hash ? hash : 1;
    }
    return body->hash;
}

void String::append(std::string_view more) {
    // realloc in extend may move the bytes that `more` points into, as in s.append(s.view()). Such
    // a call goes through create, which copies both parts before the old block is let go.
    bool isPartOfItself =
        body && more.data() >= body->characters && more.data() <= body->characters + body->size;
    if (body) Room::needText(body->size + more.size());
    if (!body || body->referenceCount() > 1 || isPartOfItself)
        body = Ref<TextBody>::adopt(TextBody::create(body ? body->view() : "null", more));
    else body = Ref<TextBody>::adopt(TextBody::extend(body.detach(), more));
}

int String::get_length() const {
    if (!body) throwNullReference();
    if (body->length < 0) body->length = countCharacters(view());
    return body->length;
}

// Where the character at a position begins; the end of the text when there are fewer.
static size_t byteOf(const String& text, int position) {
    std::string_view bytes = text.view();
    // With as many characters as bytes, the position is the offset. Otherwise the loop walks: in
    // "aéb", bytes 61 C3 A9 62, position 2 gives byte 3. Negative positions give 0.
    if (text.length == int(bytes.size())) return std::min(size_t(std::max(position, 0)), bytes.size());
    size_t byte = 0;
    for (; position > 0 && byte < bytes.size(); --position) {
        do ++byte;
        while (byte < bytes.size() && !startsCharacter(bytes[byte]));
    }
    return byte;
}

static int positionOf(const String& text, size_t byte) {
    return countCharacters(text.view().substr(0, byte));
}

String String::charAt(int position) const {
    return position < 0 || position >= length ? String("") : substr(position, 1);
}

Value String::charCodeAt(int position) const {
    if (position < 0 || position >= length) return {};
    std::string_view rest = view().substr(byteOf(*this, position));
    unsigned char first = (unsigned char)rest[0];
    // The first byte tells how many follow and keeps 5, 4 or 3 bits of its own. For é, C3 A9,
    // extra is 1, C3 & 1F is 3, and 3 << 6 | 29 gives E9, all in hexadecimal.
    int extra = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    int code = extra ? first & (0x3F >> extra) : first;
    for (int i = 1; i <= extra && size_t(i) < rest.size(); ++i) code = code << 6 | (rest[size_t(i)] & 0x3F);
    return code;
}

String String::fromCharCode(int character) {
    unsigned code = unsigned(character);
    auto rest = [&](int shift) { return char(0x80 | (code >> shift & 0x3F)); };
    if (code < 0x80) return std::string{char(code)};
    if (code < 0x800) return std::string{char(0xC0 | code >> 6), rest(0)};
    if (code < 0x10000) return std::string{char(0xE0 | code >> 12), rest(6), rest(0)};
    return std::string{char(0xF0 | (code >> 18 & 7)), rest(12), rest(6), rest(0)};
}

// Unlike that of std::string_view it takes no longer for a piece that nearly fits everywhere.
size_t String::search(std::string_view text, std::string_view piece, size_t from) {
    if (from > text.size() || text.size() - from < piece.size()) return std::string_view::npos;
    if (piece.empty()) return from;
    const void* found = memmem(text.data() + from, text.size() - from, piece.data(), piece.size());
    return found ? size_t(static_cast<const char*>(found) - text.data()) : std::string_view::npos;
}

int String::indexOf(const String& piece, int start) const {
    size_t found = search(view(), piece.view(), byteOf(*this, start));
    return found == std::string_view::npos ? -1 : positionOf(*this, found);
}

int String::lastIndexOf(const String& piece, int start) const {
    if (piece.view().size() > view().size()) return -1;
    // The size test above keeps this subtraction from wrapping. The search begins no later than
    // the last offset where the piece fits, and must stop at 0 before `from` wraps.
    size_t from = std::min(byteOf(*this, start), view().size() - piece.view().size());
    for (;; --from) {
        if (view().substr(from).starts_with(piece.view())) return positionOf(*this, from);
        if (from == 0) return -1;
        ScriptCall::attend();
    }
}

String String::substr(int position, int count) const {
    int size = length;
    // A negative position counts from the end, and a negative count leaves off that many
    // characters there: "hello".substr(1, -1) gets the count 5 - 1 - 1 = 3 and gives "ell".
    if (position < 0) position = std::max(0, position + size);
    if (count < 0) count = std::max(0, size - position + count);
    if (position == 0 && count >= size) return *this;
    size_t from = byteOf(*this, position);
    // Comparing with what remains keeps position + count from overflowing at the default count.
    size_t to = count >= size - position ? view().size() : byteOf(*this, position + count);
    return view().substr(from, to - std::min(from, to));
}

String String::substring(int start, int end) const {
    // Clamping keeps negative numbers from reaching substr, where they count from the end.
    // "hello".substring(4, 1) swaps its ends and gives "ell".
    start = std::clamp(start, 0, int(length)), end = std::clamp(end, 0, int(length));
    if (start > end) std::swap(start, end);
    return substr(start, end - start);
}

Array<String> String::split(const String& delimiter) const {
    Array<String> pieces;
    if (delimiter.isEmpty()) {
        for (int i = 0; i < length; ++i) pieces.push(charAt(i));
        return pieces;
    }
    std::string_view rest = view();
    for (size_t found; (found = search(rest, delimiter.view())) != std::string_view::npos;) {
        pieces.push(rest.substr(0, found));
        rest.remove_prefix(found + delimiter.view().size());
    }
    // Pushed even when empty: "a,b," gives "a", "b" and "".
    pieces.push(rest);
    return pieces;
}

String String::toLowerCase() const {
    return isNull() ? *this : String(platform::files::ignoringCase(view()));
}
String String::toUpperCase() const { return isNull() ? *this : String(platform::files::inCapitals(view())); }

String String::trim() const {
    auto isBlank = [](char c) { return c == ' ' || (c >= 9 && c <= 13); };
    std::string_view rest = view();
    while (!rest.empty() && isBlank(rest.front())) rest.remove_prefix(1);
    while (!rest.empty() && isBlank(rest.back())) rest.remove_suffix(1);
    return rest.size() == view().size() ? *this : String(rest);
}

String String::replace(std::string_view find, std::string_view by) const {
    if (find.empty() || !contains(find)) return *this;
    std::string out;
    std::string_view rest = view();
    // The search goes on behind each match, so what was put in is not searched again: "aa" with
    // "a" replaced by "aa" gives "aaaa".
    for (size_t found; (found = search(rest, find)) != std::string_view::npos;) {
        Room::needText(out.size() + by.size());
        out.append(rest.substr(0, found)).append(by);
        rest.remove_prefix(found + find.size());
    }
    return out.append(rest);
}

static String join(std::string_view a, std::string_view b) {
    return String::of(Ref<TextBody>::adopt(TextBody::create(a, b)).get());
}
static std::string_view shown(const String& text) { return text.isNull() ? "null" : text.view(); }

String operator+(const String& a, const String& b) { return join(shown(a), shown(b)); }
String operator+(const String& a, const char* b) { return join(shown(a), b); }
String operator+(const char* a, const String& b) { return join(a, shown(b)); }
String operator+(const String& a, const Value& b) { return join(shown(a), b.text().view()); }
String operator+(const Value& a, const String& b) { return join(a.text().view(), shown(b)); }

Name::Name(std::string_view text) {
    // Never emptied: names come from headers, scripts and the keys of content files.
    static auto& names = *new std::unordered_map<std::string_view, const String*>;
    static size_t bytes = 0;
    auto found = names.find(text);
    if (found == names.end()) {
        constexpr size_t MOST = 64 << 20;
        if ((bytes += text.size() + 100) > MOST && ScriptCall::isRunning())
            raise("Scripts have used too many different names");
        const String* kept = new String(text);
        // The key must view the kept copy, since the bytes of `text` may be gone after this call.
        // Rehashing doesn't move the String itself, so `entry` stays valid.
        found = names.emplace(kept->view(), kept).first;
    }
    entry = found->second;
}
