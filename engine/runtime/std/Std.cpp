/*
 * Reads numbers from text, tests types at run time and draws random numbers. Both parsers send the
 * text through unsignedPart() first, read the digits without their sign and put the sign back at
 * the end. Text after the number is ignored.
 */
#include "runtime/std/Std.h"

#include "runtime/builtin.h"
#include "runtime/std/Math.h"

#include <charconv>
#include <climits>

static bool isDigit(char c) { return c >= '0' && c <= '9'; }

// What follows white space and a sign; `negative` tells the sign.
static std::string_view unsignedPart(std::string_view text, bool& negative) {
    while (!text.empty() && (text[0] == ' ' || (text[0] >= 9 && text[0] <= 13))) text.remove_prefix(1);
    negative = text.starts_with('-');
    // One sign goes at most: "--5" leaves "-5", which both parsers refuse because it doesn't start
    // with a digit.
    if (negative || text.starts_with('+')) text.remove_prefix(1);
    return text;
}

static uint32_t hexadecimal(std::string_view digits) {
    uint32_t number = 0;
    auto result = std::from_chars(digits.begin(), digits.end(), number, 16);
    // When the digits don't fit, from_chars() leaves `number` at 0, so the largest pattern is
    // given instead.
    return result.ec == std::errc::result_out_of_range ? UINT32_MAX : number;
}

static int64_t decimal(std::string_view digits) {
    int64_t number = 0;
    for (char c : digits) {
        if (!isDigit(c)) break;
        // The cap after each digit keeps the product far inside 64 bits. 2^31 is enough, since its
        // negative is the lowest int and parseInt() cuts the positive side to INT_MAX.
        number = std::min<int64_t>(number * 10 + (c - '0'), 1ll << 31);
    }
    return number;
}

Value Std::parseInt(const String& text) {
    bool negative;
    std::string_view number = unsignedPart(text.view(), negative);
    if (number.empty() || !isDigit(number[0])) return nullptr;
    if (number.size() > 2 && number[0] == '0' && (number[1] | 32) == 'x' &&
        std::isxdigit((unsigned char)number[2])) {
        uint32_t pattern = hexadecimal(number.substr(2));
        // The bit pattern counts, not the size: "0xFFFFFFFF" gives -1, and "-0x10" gives -16 by
        // unsigned wrap-around.
        return int(negative ? 0 - pattern : pattern);
    }
    int64_t value = decimal(number);
    return int(negative ? -value : std::min<int64_t>(value, INT_MAX));
}

double Std::parseFloat(const String& text) {
    bool negative;
    std::string_view number = unsignedPart(text.view(), negative);
    // Needed because from_chars() would also accept "inf", "nan" and a second minus.
    bool startsWithNumber =
        !number.empty() &&
        (isDigit(number[0]) || (number[0] == '.' && number.size() > 1 && isDigit(number[1])));
    if (!startsWithNumber) return Math::NaN;
    double value = 0;
    auto result = std::from_chars(number.begin(), number.end(), value);
    if (result.ec == std::errc::result_out_of_range) // infinite or next to nothing
        value = std::strtod(std::string(number.begin(), result.ptr).c_str(), nullptr);
    return negative ? -value : value;
}

bool Std::isOfType(const Value& value, const Value& type) {
    if (type.kind() == Value::Kind::Enum)
        return value.kind() == Value::Kind::EnumValue &&
               static_cast<EnumValueBody*>(value.rawBody())->type == type.rawEnum();
    if (type.kind() != Value::Kind::Class) return false;
    if (value.isObject()) return isSubclass(classOf(value.rawObject()), type.rawClass());
    return isBuiltinInstance(value, type.rawClass());
}

int Std::random(int below) { return below <= 1 ? 0 : int(Math::random() * below); }
