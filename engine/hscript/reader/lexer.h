#pragma once

#include "hscript/syntax.h"

#include <vector>

namespace hscript {

struct Token {
    enum class Kind : uint8_t { End, Name, Constant, Regex, Symbol };
    Kind kind = Kind::End;
    bool touchesPrevious = false; // no blank between: "> >" is not ">>"
    int line = 0;
    int closing = 0;       // of an opening bracket: where its partner stands in the list
    std::string_view text; // names and symbols; points into the source, or at the constant texts of the lexer
    Value value;           // constants; the pattern and the options of a regular expression

    bool is(std::string_view symbol) const { return kind == Kind::Symbol && text == symbol; }
    bool isWord(std::string_view word) const { return kind == Kind::Name && text == word; }
};

// The whole source as a list that ends with a token of kind End.
// A text with ${expressions} in it arrives as a sum in brackets, so that nobody else has to know about them.
// ">" always stands alone, because Array<Array<Int>> is no shift.
std::vector<Token> readTokens(std::string_view source, int firstLine);

} // namespace hscript
