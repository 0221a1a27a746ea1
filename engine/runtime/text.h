#pragma once

#include "runtime/object.h"

#include <string>
#include <string_view>

template <class T = class Value> class Array;

// Characters that never change, shared by all who hold them.
class TextBody final : public Counted {
  public:
    static TextBody* create(std::string_view text, std::string_view more = {}); // both joined
    // Adds to a text that has a single holder, and gives its new place.
    static TextBody* extend(TextBody* text, std::string_view more);
    std::string_view view() const { return {characters, size}; }

    uint32_t size, capacity;  // bytes
    mutable int length = -1;  // characters, counted on demand
    mutable uint32_t hash = 0;
    char characters[1];       // as many as needed, closed by a zero byte

  private:
    TextBody(std::string_view text, std::string_view more);
    static TextBody* make(std::string_view text, std::string_view more);
    void unused() override;
};

// UTF-8 text. It can be null, and null is not "". Lengths and positions count Unicode characters.
// Methods are those that scripts know.
class String {
  public:
    String() = default;
    String(std::nullptr_t) {}
    String(const char* text) : body(text ? adoptNew(text) : nullptr) {}
    String(std::string_view text) : body(adoptNew(text)) {}
    String(const std::string& text) : body(adoptNew(text)) {}

    bool isNull() const { return !body; }
    bool isEmpty() const { return view().empty(); } // null or ""
    // Both end with the text; the compiler warns of a view that outlives it.
    std::string_view view() const [[clang::lifetimebound]] { return body ? body.get()->view() : std::string_view(); }
    const char* c_str() const [[clang::lifetimebound]] { return body ? body.get()->characters : ""; }
    std::string std() const { return std::string(view()); }
    uint32_t hash() const;
    TextBody* getBody() const { return body.get(); }
    static String of(TextBody* body) {
        String result;
        result.body = body;
        return result;
    }

    HIDDEN static size_t search(std::string_view text, std::string_view piece, size_t from = 0);

    // Adds in place when nobody else holds the text, so that building one in a loop takes linear time.
    HIDDEN void append(std::string_view more);

    static String fromCharCode(int code);
    READ_PROPERTY(int, length);
    int get_length() const;
    String charAt(int position) const;
    Value charCodeAt(int position) const; // null outside
    int indexOf(const String& piece, int start = 0) const;
    int lastIndexOf(const String& piece, int start = 0x7fffffff) const;
    String substr(int position, int length = 0x7fffffff) const;
    String substring(int start, int end = 0x7fffffff) const;
    Array<String> split(const String& delimiter) const;
    String toLowerCase() const;
    String toUpperCase() const;
    String trim() const;
    bool startsWith(std::string_view piece) const { return view().starts_with(piece); }
    bool endsWith(std::string_view piece) const { return view().ends_with(piece); }
    bool contains(std::string_view piece) const { return search(view(), piece) != std::string_view::npos; }
    String replace(std::string_view find, std::string_view by) const;

    friend bool operator==(const String& a, const String& b) {
        return a.body == b.body || (a.body && b.body && a.view() == b.view());
    }
    friend bool operator==(const String& a, const char* b) { return b ? a.body && a.view() == b : !a.body; }
    friend bool operator==(const String& a, std::nullptr_t) { return !a.body; }
    friend bool operator<(const String& a, const String& b) { return a.view() < b.view(); }

  private:
    static Ref<TextBody> adoptNew(std::string_view text) { return Ref<TextBody>::adopt(TextBody::create(text)); }
    Ref<TextBody> body;
};

// Joining uses the text form of either side, so `"Score: "_s + score` works, and null joins as "null".
String operator+(const String& a, const String& b);
String operator+(const String& a, const char* b);
String operator+(const char* a, const String& b);
String operator+(const String& a, const Value& b);
String operator+(const Value& a, const String& b);
inline String operator""_s(const char* text, size_t size) { return std::string_view(text, size); }

// An interned name. Equal names are the same pointer, so members and fields are found without comparing text.
class Name {
  public:
    Name() = default;
    Name(const char* text) : Name(std::string_view(text)) {}
    Name(std::string_view text);
    Name(const String& text) : Name(text.view()) {}

    const String& text() const { return *entry; }
    std::string_view view() const { return entry->view(); }
    uint32_t hash() const {
        uint32_t mixed = uint32_t(reinterpret_cast<uintptr_t>(entry) >> 4) * 2654435761u;
        return mixed ^ mixed >> 16; // tables look at the low bits
    }
    explicit operator bool() const { return entry != nullptr; }
    bool operator==(const Name& other) const { return entry == other.entry; }

  private:
    const String* entry = nullptr;
};
