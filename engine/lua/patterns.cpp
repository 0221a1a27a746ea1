#include "lua/patterns.h"

#include "runtime/script_call.h"
#include "runtime/text.h"

#include <cctype>
#include <cstring>
#include <lua.hpp>
#include <string_view>

namespace lua {

namespace {

// Errors of the language leave these functions at once, so nothing in them needs to be destroyed.
constexpr int MOST_CAPTURES = 32, DEEPEST = 200;
constexpr ptrdiff_t OPEN = -1, POSITION = -2; // in place of a capture's length

struct Matcher {
    lua_State* stack;
    const char *text, *textEnd, *patternEnd;
    int captureCount = 0, depth = 0;
    struct {
        const char* start;
        ptrdiff_t length;
    } captures[MOST_CAPTURES] = {};

    const char* match(const char* at, const char* pattern); // the end of the match, null when there is none
    void pushCapture(int index, const char* start, const char* end);
    int pushCaptures(const char* start, const char* end); // the whole match where the pattern has none

  private:
    const char* behindClass(const char* pattern) const;
    bool matchesOne(const char* at, const char* pattern, const char* patternNext) const;
    const char* matchStep(const char* at, const char* pattern);
    const char* matchMost(const char* at, const char* pattern, const char* next);
    const char* matchLeast(const char* at, const char* pattern, const char* next);
    const char* matchBalanced(const char* at, const char* pattern) const;
    const char* matchBorder(const char* at, const char* pattern);
    const char* openCapture(const char* at, const char* pattern, ptrdiff_t length);
    const char* closeCapture(const char* at, const char* pattern);
    const char* matchAgain(const char* at, char digit) const;
    void attend() const {
        if (ScriptCall::mustEnd.load(std::memory_order_relaxed)) luaL_error(stack, "%s", ScriptCall::why());
    }
};

bool isInClass(unsigned char letter, unsigned char name) {
    bool isIn;
    switch (std::tolower(name)) {
    case 'a': isIn = std::isalpha(letter); break;
    case 'c': isIn = std::iscntrl(letter); break;
    case 'd': isIn = std::isdigit(letter); break;
    case 'g': isIn = std::isgraph(letter); break;
    case 'l': isIn = std::islower(letter); break;
    case 'p': isIn = std::ispunct(letter); break;
    case 's': isIn = std::isspace(letter); break;
    case 'u': isIn = std::isupper(letter); break;
    case 'w': isIn = std::isalnum(letter); break;
    case 'x': isIn = std::isxdigit(letter); break;
    case 'z': isIn = letter == 0; break;
    default: return name == letter;
    }
    return std::isupper(name) ? !isIn : isIn;
}

// `set` begins at its "[", `last` is its "]".
bool isInSet(unsigned char letter, const char* set, const char* last) {
    const bool wanted = set[1] != '^';
    if (!wanted) ++set;
    while (++set < last) {
        if (*set == '%') {
            if (isInClass(letter, (unsigned char)*++set)) return wanted;
        } else if (set[1] == '-' && set + 2 < last) {
            set += 2;
            if ((unsigned char)set[-2] <= letter && letter <= (unsigned char)*set) return wanted;
        } else if ((unsigned char)*set == letter) {
            return wanted;
        }
    }
    return !wanted;
}

const char* Matcher::behindClass(const char* pattern) const {
    const char first = *pattern++;
    if (first == '%') {
        if (pattern == patternEnd) luaL_error(stack, "malformed pattern (ends with '%%')");
        return pattern + 1;
    }
    if (first != '[') return pattern;
    if (pattern < patternEnd && *pattern == '^') ++pattern;
    do { // the first "]" is a letter of the set
        if (pattern == patternEnd) luaL_error(stack, "malformed pattern (missing ']')");
        if (*pattern++ == '%' && pattern < patternEnd) ++pattern;
    } while (pattern == patternEnd || *pattern != ']');
    return pattern + 1;
}

bool Matcher::matchesOne(const char* at, const char* pattern, const char* patternNext) const {
    if (at >= textEnd) return false;
    switch (*pattern) {
    case '.': return true;
    case '%': return isInClass((unsigned char)*at, (unsigned char)pattern[1]);
    case '[': return isInSet((unsigned char)*at, pattern, patternNext - 1);
    default: return *pattern == *at;
    }
}

const char* Matcher::matchMost(const char* at, const char* pattern, const char* next) {
    ptrdiff_t count = 0;
    while (matchesOne(at + count, pattern, next)) ++count;
    for (; count >= 0; --count)
        if (const char* end = match(at + count, next + 1)) return end;
    return nullptr;
}

const char* Matcher::matchLeast(const char* at, const char* pattern, const char* next) {
    for (;; ++at) {
        if (const char* end = match(at, next + 1)) return end;
        if (!matchesOne(at, pattern, next)) return nullptr;
    }
}

const char* Matcher::matchBalanced(const char* at, const char* pattern) const { // "%b()"
    if (patternEnd - pattern < 4) luaL_error(stack, "unbalanced pattern");
    if (at == textEnd || *at != pattern[2]) return nullptr;
    for (int level = 1; ++at < textEnd;) {
        if (*at == pattern[3]) {
            if (--level == 0) return at + 1;
        } else if (*at == pattern[2]) {
            ++level;
        }
    }
    return nullptr;
}

const char* Matcher::matchBorder(const char* at, const char* pattern) { // "%f[set]"
    pattern += 2;
    if (pattern == patternEnd || *pattern != '[') luaL_error(stack, "missing '[' after '%%f' in pattern");
    const char* next = behindClass(pattern);
    const unsigned char before = at == text ? 0 : (unsigned char)at[-1];
    const unsigned char here = at == textEnd ? 0 : (unsigned char)*at;
    return !isInSet(before, pattern, next - 1) && isInSet(here, pattern, next - 1) ? match(at, next)
                                                                                   : nullptr;
}

const char* Matcher::openCapture(const char* at, const char* pattern, ptrdiff_t length) {
    if (captureCount == MOST_CAPTURES) luaL_error(stack, "too many captures");
    captures[captureCount++] = {at, length};
    const char* end = match(at, pattern);
    if (!end) --captureCount;
    return end;
}

const char* Matcher::closeCapture(const char* at, const char* pattern) {
    int index = captureCount;
    do {
        if (index-- == 0) luaL_error(stack, "invalid pattern capture");
    } while (captures[index].length != OPEN);
    captures[index].length = at - captures[index].start;
    const char* end = match(at, pattern);
    if (!end) captures[index].length = OPEN;
    return end;
}

const char* Matcher::matchAgain(const char* at, char digit) const { // "%1": what the first capture has
    const int index = digit - '1';
    if (index < 0 || index >= captureCount || captures[index].length == OPEN)
        luaL_error(stack, "invalid capture index");
    const ptrdiff_t length = std::max<ptrdiff_t>(captures[index].length, 0);
    bool isSame = textEnd - at >= length && std::memcmp(captures[index].start, at, size_t(length)) == 0;
    return isSame ? at + length : nullptr;
}

const char* Matcher::match(const char* at, const char* pattern) {
    attend();
    if (++depth > DEEPEST) luaL_error(stack, "pattern too complex");
    const char* end = matchStep(at, pattern);
    --depth;
    return end;
}

const char* Matcher::matchStep(const char* at, const char* pattern) {
    while (pattern < patternEnd) {
        const char second = pattern + 1 < patternEnd ? pattern[1] : 0;
        if (*pattern == '(')
            return second == ')' ? openCapture(at, pattern + 2, POSITION)
                                 : openCapture(at, pattern + 1, OPEN);
        if (*pattern == ')') return closeCapture(at, pattern + 1);
        if (*pattern == '$' && pattern + 1 == patternEnd) return at == textEnd ? at : nullptr;
        if (*pattern == '%' && second == 'f') return matchBorder(at, pattern);
        if (*pattern == '%' && (second == 'b' || std::isdigit((unsigned char)second))) {
            at = second == 'b' ? matchBalanced(at, pattern) : matchAgain(at, second);
            if (!at) return nullptr;
            pattern += second == 'b' ? 4 : 2;
            continue;
        }
        const char* next = behindClass(pattern);
        const char repeat = next < patternEnd ? *next : 0;
        if (repeat == '*') return matchMost(at, pattern, next);
        if (repeat == '-') return matchLeast(at, pattern, next);
        const bool isHere = matchesOne(at, pattern, next);
        if (repeat == '+') return isHere ? matchMost(at + 1, pattern, next) : nullptr;
        if (repeat == '?') {
            if (isHere)
                if (const char* end = match(at + 1, next + 1)) return end;
            pattern = next + 1;
            continue;
        }
        if (!isHere) return nullptr;
        ++at;
        pattern = next;
    }
    return at;
}

void Matcher::pushCapture(int index, const char* start, const char* end) {
    if (index >= captureCount) {
        if (index != 0) luaL_error(stack, "invalid capture index");
        lua_pushlstring(stack, start, size_t(end - start));
    } else if (captures[index].length == POSITION) {
        lua_pushinteger(stack, captures[index].start - text + 1);
    } else {
        if (captures[index].length == OPEN) luaL_error(stack, "unfinished capture");
        lua_pushlstring(stack, captures[index].start, size_t(captures[index].length));
    }
}

int Matcher::pushCaptures(const char* start, const char* end) {
    const int count = captureCount == 0 && start ? 1 : captureCount;
    luaL_checkstack(stack, count, "too many captures");
    for (int i = 0; i < count; ++i) pushCapture(i, start, end);
    return count;
}

// ---- the functions ----

std::string_view textAt(lua_State* stack, int index) {
    size_t length;
    const char* text = luaL_checklstring(stack, index, &length);
    return {text, length};
}

Matcher matcherFor(lua_State* stack, std::string_view text, std::string_view pattern) {
    return {stack, text.data(), text.data() + text.size(), pattern.data() + pattern.size()};
}

// Where to begin, from the optional argument: 1 is the first letter, -1 the last.
size_t startAt(lua_State* stack, int index, size_t size) {
    const ptrdiff_t given = luaL_optinteger(stack, index, 1), length = ptrdiff_t(size);
    const ptrdiff_t start = given < 0 ? given + length : given - 1;
    return size_t(std::clamp<ptrdiff_t>(start, 0, length));
}

int findPlain(lua_State* stack, std::string_view text, std::string_view piece, size_t start) {
    const size_t found = String::search(text, piece, start);
    if (found == text.npos) return lua_pushnil(stack), 1;
    lua_pushinteger(stack, ptrdiff_t(found + 1));
    lua_pushinteger(stack, ptrdiff_t(found + piece.size()));
    return 2;
}

template <bool givesPlace> int findOrMatch(lua_State* stack) {
    const std::string_view text = textAt(stack, 1), pattern = textAt(stack, 2);
    const size_t start = startAt(stack, 3, text.size());
    if (givesPlace && (lua_toboolean(stack, 4) || pattern.find_first_of("^$*+?.([%-") == pattern.npos))
        return findPlain(stack, text, pattern, start);

    Matcher matcher = matcherFor(stack, text, pattern);
    const bool isAnchored = pattern.starts_with('^');
    for (const char* at = text.data() + start; at <= matcher.textEnd; ++at) {
        matcher.captureCount = 0;
        if (const char* end = matcher.match(at, pattern.data() + isAnchored)) {
            if (!givesPlace) return matcher.pushCaptures(at, end);
            lua_pushinteger(stack, at - text.data() + 1);
            lua_pushinteger(stack, end - text.data());
            return 2 + matcher.pushCaptures(nullptr, nullptr);
        }
        if (isAnchored) break;
    }
    lua_pushnil(stack);
    return 1;
}

int nextMatch(lua_State* stack) { // upvalues: text, pattern, where to go on
    const std::string_view text = textAt(stack, lua_upvalueindex(1)),
                           pattern = textAt(stack, lua_upvalueindex(2));
    Matcher matcher = matcherFor(stack, text, pattern);
    for (const char* at = text.data() + lua_tointeger(stack, lua_upvalueindex(3)); at <= matcher.textEnd;
         ++at) {
        matcher.captureCount = 0;
        const char* end = matcher.match(at, pattern.data());
        if (!end) continue;
        lua_pushinteger(stack, end - text.data() + (end == at)); // behind an empty match, not at it
        lua_replace(stack, lua_upvalueindex(3));
        return matcher.pushCaptures(at, end);
    }
    return 0;
}

int eachMatch(lua_State* stack) {
    textAt(stack, 1), textAt(stack, 2);
    lua_settop(stack, 2);
    lua_pushinteger(stack, 0);
    lua_pushcclosure(stack, nextMatch, 3);
    return 1;
}

// "%1" in the text that takes the place of a match
void addText(Matcher& matcher, luaL_Buffer& result, const char* start, const char* end) {
    const std::string_view by = textAt(matcher.stack, 3);
    for (size_t i = 0; i < by.size(); ++i) {
        if (by[i] != '%' || ++i == by.size()) {
            if (i < by.size()) luaL_addchar(&result, by[i]);
        } else if (!std::isdigit((unsigned char)by[i])) {
            luaL_addchar(&result, by[i]);
        } else if (by[i] == '0') {
            luaL_addlstring(&result, start, size_t(end - start));
        } else {
            matcher.pushCapture(by[i] - '1', start, end);
            luaL_addvalue(&result);
        }
    }
}

void addReplacement(Matcher& matcher, luaL_Buffer& result, const char* start, const char* end) {
    lua_State* stack = matcher.stack;
    const int type = lua_type(stack, 3);
    if (type == LUA_TSTRING || type == LUA_TNUMBER) return addText(matcher, result, start, end);
    if (type == LUA_TFUNCTION) {
        lua_pushvalue(stack, 3);
        lua_call(stack, matcher.pushCaptures(start, end), 1);
    } else {
        matcher.pushCapture(0, start, end);
        lua_gettable(stack, 3);
    }
    if (!lua_toboolean(stack, -1)) { // the match stays
        lua_pop(stack, 1);
        lua_pushlstring(stack, start, size_t(end - start));
    } else if (!lua_isstring(stack, -1)) {
        luaL_error(stack, "invalid replacement value (a %s)", luaL_typename(stack, -1));
    }
    luaL_addvalue(&result);
}

int replace(lua_State* stack) {
    const std::string_view text = textAt(stack, 1), pattern = textAt(stack, 2);
    const int type = lua_type(stack, 3);
    luaL_argcheck(stack,
                  type == LUA_TNUMBER || type == LUA_TSTRING || type == LUA_TFUNCTION || type == LUA_TTABLE,
                  3, "string/function/table expected");
    const ptrdiff_t most = luaL_optinteger(stack, 4, ptrdiff_t(text.size()) + 1);
    const bool isAnchored = pattern.starts_with('^');

    Matcher matcher = matcherFor(stack, text, pattern);
    luaL_Buffer result;
    luaL_buffinit(stack, &result);
    const char* at = text.data();
    ptrdiff_t count = 0;
    while (count < most) {
        matcher.captureCount = 0;
        const char* end = matcher.match(at, pattern.data() + isAnchored);
        if (end) ++count, addReplacement(matcher, result, at, end);
        if (end && end > at) at = end;
        else if (at < matcher.textEnd) luaL_addchar(&result, *at++);
        else break;
        if (isAnchored) break;
    }
    luaL_addlstring(&result, at, size_t(matcher.textEnd - at));
    luaL_pushresult(&result);
    lua_pushinteger(stack, count);
    return 2;
}

} // namespace

void openPatterns(lua_State* stack) {
    lua_getglobal(stack, LUA_STRLIBNAME);
    for (const luaL_Reg& function : {luaL_Reg{"find", findOrMatch<true>},
                                     {"match", findOrMatch<false>},
                                     {"gmatch", eachMatch},
                                     {"gsub", replace}}) {
        lua_pushcfunction(stack, function.func);
        lua_setfield(stack, -2, function.name);
    }
    lua_pop(stack, 1);
}

} // namespace lua
