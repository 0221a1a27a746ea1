#pragma once

#include "runtime/reflect.h"

// A regular expression as in Perl. Options: "i" ignore case, "g" every match, "m" lines, "s" the point takes
// line ends too. Positions count characters.
class EReg : public Object {
  public:
    EReg(const String& pattern, const String& options = "");
    ~EReg() override;

    bool match(const String& text) { return matchSub(text, 0); }
    bool matchSub(const String& text, int position, int length = -1); // the leftmost match from there on
    // Of the last match; an error when there was none.
    Value matched(int group) const; // 0: the whole. Null for a group that took no part
    String matchedLeft() const;
    String matchedRight() const;
    Record matchedPos() const; // pos, len

    // The first match, or all with "g". `by` may hold groups: $1, and $$ for a dollar sign.
    String replace(const String& text, const String& by);
    Array<String> split(const String& text);
    String map(const String& text, const Function& change); // change(this) gives what stands for a match

    static String escape(const String& text); // taken as it stands in a pattern

  private:
    struct Range {
        size_t start, end;
        std::string_view in(const String& text) const { return text.view().substr(start, end - start); }
    };
    bool find(const String& text, size_t from, size_t end);
    Range group(int index) const;
    // Calls action(start of the text before the match, match) for
    // each match, and gives the start of the rest.
    template <class Action> size_t eachMatch(const String& text, Action action);

    void* code;
    void* result;
    bool everywhere;
    String subject; // of the last match; null when there was none
};
