/*
 * Covers the values that scripts and C++ share: conversions between kinds, lists and tables behind
 * handles, texts counted in characters, objects with counted references, and functions called with
 * loose arguments. Much of it rests on handles: copies of one refer to the same contents, so a
 * change through one shows in the others. Objects that nobody refers to any more are removed
 * later, by Object::freeUnused.
 */
#include "runtime/error.h"

#include <gtest/gtest.h>
#include <limits>

namespace {

struct Thing : Object {
    int number = 3;
};

TEST(Value, TextForms) {
    const std::pair<Value, const char*> cases[] = {
        {nullptr, "null"},
        {true, "true"},
        {-7, "-7"},
        {1.0, "1"},
        {97.45, "97.45"},
        {0.00001, "1e-05"},
        {-1.0 / 0, "-Infinity"},
        {Array<int>{3, -4}, "[3,-4]"},
        {Record{{"x", 1}, {"y", "b"}}, "{x: 1, y: b}"},
        {Map<String, int>{{"a", 1}, {"b", 2}}, "[a => 1, b => 2]"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(value.text().view(), text);
    Array<> itself;
    // The list now holds itself, and making a text of it must come to an end. Clearing it
    // afterwards breaks the circle, which would keep the list alive by its own reference.
    itself.push(itself);
    EXPECT_FALSE(itself.join(",").isEmpty()); // ends
    itself.clear();
}

// Fractions are cut towards zero, -2.9 to -2, and 0.5 counts as false. A double beyond the range
// of int wraps: 4294901760 becomes -65536. Texts aren't parsed, so "12" gives 0, and NaN gives 0
// as well.
TEST(Value, ConvertsIntoTypedPlaces) {
    const struct {
        Value from;
        bool flag;
        int whole;
        double number;
    } cases[] = {
        {nullptr, false, 0, 0},
        {true, true, 1, 1},
        {0.5, false, 0, 0.5},
        {-2.9, true, -2, -2.9},
        {"12", false, 0, 0},
        {4294901760.0, true, int(0xFFFF0000), 4294901760.0},
        {std::numeric_limits<double>::quiet_NaN(), false, 0, 0},
        {Array<int>{1}, false, 0, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.from.to<bool>(), c.flag) << c.from.text().view();
        EXPECT_EQ(c.from.to<int>(), c.whole) << c.from.text().view();
        // Values that already are Float are left out, as NaN would never equal anything.
        if (c.number == c.number && c.from.kind() != Value::Kind::Float)
            EXPECT_EQ(c.from.to<double>(), c.number);
    }
    EXPECT_TRUE(Value(nullptr).to<String>().isNull());
    EXPECT_EQ(Value(5).to<String>(), "5");
    EXPECT_TRUE(Value("text").to<Array<int>>().isNull());
}

TEST(Value, ListsAreSharedByAllHandles) {
    Array<int> numbers{1, 2, 3};
    Value held = numbers;
    // Puts a text into the list that numbers shares. Read as int it is 0, but the list still holds
    // "x", as its text form shows.
    held.to<Array<>>().push("x");
    EXPECT_EQ(numbers.length, 4);
    EXPECT_EQ(numbers[3], 0); // a text read as a number
    // Writing past the end fills the gap: places 4 and 5 become 0. Reading outside of the list, as
    // with -1, gives 0 too.
    numbers.set(6, 9);
    EXPECT_EQ(held.text(), "[1,2,3,x,0,0,9]");
    EXPECT_EQ(numbers[-1], 0);
    numbers.sort([](int a, int b) { return b - a; });
    EXPECT_EQ(numbers[0], 9);
    EXPECT_EQ(numbers.splice(1, 2).length, 2);
    EXPECT_EQ(numbers.slice(-2).length, 2);
}

// ListWalk goes through 1, 2 and 3 even though the list is cleared in the first round. The inner
// walks begin later and see the list as it is then: [1,2,3,10], [10] and [10,10], which makes 1 +
// 1 + 2 tens.
TEST(Value, LoopsSeeTheListAsItWasWhenTheyBegan) {
    Array<int> numbers{1, 2, 3};
    int sum = 0, inner = 0;
    for (const Value& number : ListWalk(numbers)) {
        sum += number.toInt();
        numbers.push(10);
        for (const Value& other : ListWalk(numbers)) inner += other.toInt() == 10;
        if (sum == 1) numbers.clear();
    }
    EXPECT_EQ(sum, 6);
    EXPECT_EQ(inner, 1 + 1 + 2);
    EXPECT_EQ(numbers.join(","), "10,10");
    // The loop stays with the list it began with and adds both tens to 6, though numbers refers to
    // another list after the first round.
    for (int number : numbers) sum += number, numbers = {}; // another list, as scripts put it into a field
    EXPECT_EQ(sum, 26);
}

// Removing the 50 even keys leaves k1, k3 and so on. Setting k3 again changes its value but not
// its place, so it is still second. With 100 new keys there are 150.
TEST(Value, TablesKeepTheirOrder) {
    Map<String, int> map;
    for (int i = 0; i < 100; ++i) map.set("k"_s + i, i);
    for (int i = 0; i < 100; i += 2) map.remove("k"_s + i);
    map.set("k3", -3);
    for (int i = 200; i < 300; ++i) map.set("k"_s + i, i);
    EXPECT_EQ(map.size(), 150);
    EXPECT_EQ(map.keys()[1], "k3");
    EXPECT_EQ(map["k3"], -3);
    EXPECT_FALSE(map.exists("k2"));
    EXPECT_EQ(map["k299"], 299);
    // The keys 1 and 1.0 are the same key.
    EXPECT_EQ((Map<Value, int>{{1, 5}})[1.0], 5);
}

TEST(Value, LongChainsAreFreed) {
    Value chain;
    // Each record holds the one before. Freed by plain recursion, a million of them would use up
    // the stack.
    for (int i = 0; i < 1000000; ++i) chain = Record{{"next", chain}};
    chain = nullptr; // without a million nested calls
}

TEST(Text, AppendsWithoutTouchingOtherHolders) {
    String text = "é";
    EXPECT_EQ(text.length, 1);
    text.append("b");
    String held = text;
    text.append("ü");
    // Appends the text to itself. The view points into the very memory that may have to grow, so
    // its bytes must survive that.
    text.append(text.view());
    EXPECT_EQ(held, "éb");
    EXPECT_EQ(text, "ébüébü");
    EXPECT_EQ(text.length, 6);
    EXPECT_EQ((Map<String, int>{{"ébüébü", 1}})[text], 1);
}

TEST(Text, CountsCharactersNotBytes) {
    String text = "Größe: ♪";
    EXPECT_EQ(text.length, 8);
    EXPECT_EQ(text.charAt(2), "ö");
    EXPECT_EQ(text.indexOf("e"), 4);
    EXPECT_EQ(text.substr(-1), "♪");
    EXPECT_EQ(text.charCodeAt(7).to<int>(), 0x266A);
    EXPECT_TRUE(text.charCodeAt(8).isNull());
    // "ß" stays, as it has no single capital letter that toUpperCase would give here.
    EXPECT_EQ(text.toUpperCase(), "GRÖßE: ♪");
    EXPECT_EQ(String("a,b,,").split(",").length, 4);
    EXPECT_EQ(String(" \t x ").trim(), "x");
    EXPECT_EQ(String() + "x", "nullx");
    EXPECT_FALSE(String() == "");
}

TEST(Object, StaysReadableUntilTheFrameEnds) {
    // Removes what earlier tests dropped, so that the count taken next changes only through this
    // test.
    Object::freeUnused();
    int before = Object::living;
    Thing* plain = nullptr;
    {
        Ref<Thing> thing = make<Thing>();
        plain = thing.get();
    }
    EXPECT_EQ(plain->number, 3);
    { Ref<Thing> again = plain; } // dropped a second time
    EXPECT_EQ(Object::living, before + 1);
    Object::freeUnused();
    EXPECT_EQ(Object::living, before);
}

TEST(Object, NullIsACatchableError) {
    Ref<Thing> nothing;
    try {
        nothing->number = 1;
        FAIL();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "Null Object Reference");
    }
}

TEST(Function, TakesWhatItDeclares) {
    Function join = [](int number, String text) { return text + number; };
    // 2.9 is cut to 2 and the third argument is ignored. Missing arguments become 0 and a null
    // text, hence "null0".
    EXPECT_EQ(join(2.9, "n", "surplus").text(), "n2");
    EXPECT_EQ(join().text(), "null0");
    EXPECT_TRUE(Function()(1).isNull());
    Ref<Thing> owner = make<Thing>();
    // The lambda holds only a plain pointer. The owner passed beside it is what keeps the object
    // alive after the last Ref is gone.
    Function holds(owner.get(), [thing = owner.get()] { return thing->number; });
    owner = nullptr;
    Object::freeUnused();
    EXPECT_EQ(holds().to<int>(), 3);
}

} // namespace
