/*
 * Checks the JSON reader and writer: mostly by parsing a text and writing it again, otherwise by
 * the kinds of numbers, the refusal of faulty texts and the layout of indented output.
 */
#include "runtime/error.h"
#include "runtime/std/Json.h"

#include <gtest/gtest.h>

using haxe::Json;

namespace {

TEST(Json, WritesWhatItReads) {
    // Of a name given twice, the first place and the last value remain. Half a surrogate pair
    // becomes U+FFFD, and large numbers keep 15 digits.
    const std::pair<const char*, const char*> cases[] = {
        {"\xEF\xBB\xBF {\"b\" : 1, \"a\":[ ]} \n", "{\"b\":1,\"a\":[]}"},
        {"[1, 1.0, -0.5, 1e3, 2147483648, -2147483648]", "[1,1,-0.5,1000,2147483648,-2147483648]"},
        {"{\"a\":1,\"b\":2,\"a\":3}", "{\"a\":3,\"b\":2}"},
        {R"("\u00f6\ud83d\ude00\/\ud83d")", "\"ö😀/\uFFFD\""},
        {"\"a\tb\nc\\\"\\\\\"", R"("a\tb\nc\"\\")"},
        {"\"\x01\"", "\"\x01\""},
        {"[true,false,null]", "[true,false,null]"},
        {"123456789012345678901234567890", "1.23456789012346e+29"},
    };
    for (const auto& [text, written] : cases) EXPECT_EQ(Json::stringify(Json::parse(text)).view(), written);
}

TEST(Json, KeepsTheKindsOfNumbers) {
    Array<> numbers = Json::parse("[1, 1.0, 2147483647, 2147483648, 1e2, -0]").to<Array<>>();
    using Kind = Value::Kind;
    // A fraction or an exponent makes a Float, even in 1.0 and 1e2, and so does a whole number
    // beyond 32 bits.
    const Kind kinds[] = {Kind::Int, Kind::Float, Kind::Int, Kind::Float, Kind::Float, Kind::Int};
    for (int i = 0; i < numbers.length; ++i) EXPECT_EQ(numbers[i].kind(), kinds[i]) << i;
}

TEST(Json, RefusesFaults) {
    for (std::string text :
         {"",   "{",  "[1,]", "{\"a\":1,}", "{a:1}",   "[1 2]",       "01",  "1.",   "1e",  "-",
          ".5", "+1", "tru",  "\"a",        "\"\\x\"", "\"\\u12g4\"", "1 2", "[1]]", "'a'", "{\"a\" 1}"})
        EXPECT_THROW(Json::parse(text), Error) << text;
    // Such depth must end in an Error and not in an exhausted stack.
    EXPECT_THROW(Json::parse(std::string(100000, '[')), Error);
    try {
        Json::parse("{\n\"a\":\n}");
        FAIL();
    } catch (const Error& error) {
        // Lines count from 1, and the brace stands after two line breaks.
        EXPECT_EQ(error.message, "JSON, line 3: an unexpected character");
    }
}

TEST(Json, IndentsMembersAndElements) {
    // 1.0 / 0 is infinite, which JSON can't express, so null is written.
    Record song{
        {"notes", Array<>{Array<int>{0, 1}}}, {"empty", Array<>()}, {"none", Record()}, {"speed", 1.0 / 0}};
    EXPECT_EQ(Json::stringify(song, nullptr, "\t"),
              "{\n\t\"notes\": [\n\t\t[\n\t\t\t0,\n\t\t\t1\n\t\t]\n\t],\n\t\"empty\": [],\n\t\"none\": "
              "{},\n\t\"speed\": null\n}");
    Map<String, int> map{{"a", 1}};
    EXPECT_EQ(Json::stringify(Array<>{map}), "[{\"a\":1}]");
    // What the function returns is written in place of the value; a null keeps its key.
    Function hidePassword = [](Value key, Value value) { return key == "password" ? Value() : value; };
    EXPECT_EQ(Json::stringify(Record{{"password", 1}, {"x", 2}}, hidePassword),
              "{\"password\":null,\"x\":2}");
    Array<> itself;
    itself.push(itself);
    EXPECT_THROW(Json::stringify(itself), Error);
    // Ends the ring, so that the array no longer holds itself.
    itself.clear();
}

} // namespace
