/*
 * Uses the classes of the zoo namespace by name, as a script would: it finds them, creates
 * objects, reads and writes members and calls methods. getProperty and setProperty go through
 * getters and setters, while getField and setField go past them to the stored value. Reading an
 * unknown member gives null, but writing one throws, and errorOf() turns that into a text to
 * compare. Strings, lists and maps answer to the same calls. The last test runs the script that
 * refuses unclear headers.
 */
#include "runtime/reflect_test.h"
#include "support/error_of.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace zoo;

namespace {

TEST(Reflect, FindsClassesByFullName) {
    const Class* dog = Class::resolve("zoo.Dog");
    ASSERT_TRUE(dog);
    EXPECT_EQ(dog, Class::resolve("old.Dog"));
    EXPECT_EQ(dog->base, Class::resolve("zoo.Animal"));
    // The text is the present name, though the class also answers to the old one.
    EXPECT_EQ(Value(dog).text(), "zoo.Dog");
    EXPECT_FALSE(Class::resolve("zoo.Pack"));
    // An abstract class is known but has nothing to create it with.
    EXPECT_FALSE(Class::resolve("zoo.Ghost")->create);
    EXPECT_EQ(classOf(make<Pack<int>>().get()), dog); // unregistered: its nearest base
    Ref<Dog> born = make<Dog>();
    // While the constructor of Animal runs, the object isn't a Dog yet, so its class was still
    // Animal.
    EXPECT_EQ(born->classWhileBorn, dog->base);
    EXPECT_EQ(classOf(born.get()), dog);
    EXPECT_TRUE(Value(born).to<Ref<Animal>>());
    // A cast to a derived class looks at the object itself and gives null if it is no Dog.
    EXPECT_FALSE(Value(make<Animal>()).to<Ref<Dog>>());
}

TEST(Reflect, ReadsAndWritesByName) {
    Ref<Dog> dog = make<Dog>();
    // The rows build on each other. The friend is shown as "Dog null" because the third row set
    // the name to null, and a value that doesn't fit, such as "none" for ages, leaves the one
    // before. Numbers are cut to whole ones, and 4294901760 wraps to -65536. Speed 7 reads as 70
    // because the getter multiplies by ten.
    const struct {
        const char* name;
        Value written;
        const char* then; // text form after the write
    } cases[] = {
        {"name", "Rex", "Rex"},       {"name", 5, "5"},
        {"name", nullptr, "null"},    {"legs", 3.9, "3"},
        {"legs", "3", "0"},           {"weight", 2, "2"},
        {"tame", 0.5, "false"},       {"tame", 2, "true"},
        {"mood", Mood::Wild, "Wild"}, {"mood", "mild", "Calm"},
        {"mood", " wild", "Wild"},    {"mood", 0, "Calm"},
        {"strength", 16, "16"},       {"colour", 4294901760.0, "-65536"},
        {"ages", Array<>{1}, "[1]"},  {"ages", "none", "[1]"},
        {"friend_", dog, "Dog null"}, {"friend_", make<Spot>(), "Dog null"},
        {"friend_", nullptr, "null"}, {"anything", "x", "x"},
        {"tricks", 4, "4"},           {"speed", 7, "70"},
        {"ages", nullptr, "[]"},
    };
    for (const auto& c : cases) {
        setProperty(dog, c.name, c.written);
        EXPECT_EQ(getProperty(dog, c.name).text().view(), c.then) << c.name;
    }
    // The spot is part of the dog and can't be exchanged, so its values are copied. The 1 is no
    // Spot and changes nothing, hence 8 both times.
    for (const Value& spot : {Value(make<Spot>(8)), Value(1)}) { // it takes over what another one holds
        setProperty(dog, "spot", spot);
        EXPECT_EQ(dog->spot.x, 8);
    }
    // Two hidden members and one whose type has no form in scripts.
    EXPECT_TRUE(getProperty(dog, "secret").isNull());
    EXPECT_TRUE(getProperty(dog, "pace").isNull());
    EXPECT_TRUE(getProperty(dog, "withoutForm").isNull());
    EXPECT_TRUE(getProperty(nullptr, "name").isNull());
    EXPECT_TRUE(setProperty(nullptr, "name", 1) == 1);
    // In order: an unknown name, a hidden field, a property without a setter, a constant and a
    // method.
    for (const char* name : {"nothing", "secret", "feet", "born", "speak"})
        EXPECT_EQ(errorOf([&] { setProperty(dog, name, 1); }), std::string("Invalid field:") + name);
}

TEST(Reflect, SettersRunUnlessThePlainRoadIsTaken) {
    Ref<Animal> animal = make<Animal>();
    // The setter of Animal limits 9 to 5.
    EXPECT_EQ(setProperty(animal, "speed", 9), Value(5.0)); // what the setter gives
    EXPECT_EQ(getField(animal, "speed"), Value(5.0));
    // Past the setter the 9 stays whole, so the getter then gives 90.
    EXPECT_EQ(setField(animal, "speed", 9), Value(9));
    EXPECT_EQ(getProperty(animal, "speed"), Value(90.0));
    // No value is stored for feet, only a getter exists, so there is nothing to read or write
    // directly.
    EXPECT_TRUE(getField(animal, "feet").isNull());
    EXPECT_EQ(errorOf([&] { setField(animal, "feet", 1); }), "Invalid field:feet");
}

TEST(Reflect, CallsWithDeclaredDefaults) {
    Ref<Animal> animal = make<Animal>();
    EXPECT_EQ(callMethod(animal, "speak").text(), "…2");
    // Null for a number takes the declared default, 2, and arguments beyond the last parameter are
    // ignored.
    EXPECT_EQ(callMethod(animal, "speak", nullptr, "miau", "surplus").text(), "miau2");
    // Dog's own version runs, and 2.9 is cut to 2.
    EXPECT_EQ(callMethod(make<Dog>(), "speak", 2.9).text(), "wuff2");
    EXPECT_EQ(callMethod(animal, "get_feet"), Value(4));
    EXPECT_EQ(callMethod(animal, "self"), Value(animal));
    Array<int> changed;
    // The method appends the length of the list, 2, to changed. The caller sees it, because the
    // array is passed on and not copied.
    EXPECT_EQ(callMethod(animal, "delete", Array<int>{1, 2}, changed, make<Spot>(8)), Value(8));
    EXPECT_EQ(changed[0], 2);
    // A reference parameter needs an object, so null is refused.
    EXPECT_EQ(errorOf([&] { callMethod(animal, "delete", Array<>(), changed, nullptr); }),
              "Null Object Reference");
    EXPECT_EQ(errorOf([&] { callMethod(nullptr, "speak"); }), "Null Object Reference");
    EXPECT_NE(errorOf([&] { callMethod(animal, "fly"); }), "no error");
    // A field that holds a function can be called like a method.
    animal->onCall = [](int number) { return number + 1; };
    EXPECT_EQ(callMethod(animal, "onCall", 1), Value(2));
}

TEST(Reflect, CreatesWithDeclaredDefaults) {
    // Cub declares no constructor of its own but takes over that of Animal, defaults included.
    for (const char* name : {"zoo.Animal", "zoo.Cub"}) {
        const Class* type = Class::resolve(name);
        EXPECT_EQ(getProperty(type->create(nullptr, 0), "name").text(), "nobody");
        // Null stands for a name left out, while the argument after it still counts.
        const Value arguments[] = {nullptr, 3};
        Value made = type->create(arguments, 2);
        EXPECT_EQ(getProperty(made, "name").text(), "nobody");
        EXPECT_EQ(getProperty(made, "legs"), Value(3)) << name;
    }
}

TEST(Reflect, ReachesStaticsThroughTheClass) {
    Value type = Class::resolve("zoo.Animal");
    // The setter halves 20 and returns the new count, 10; the getter doubles it again.
    EXPECT_EQ(setProperty(type, "doubled", 20), Value(10));
    EXPECT_EQ(Animal::count, 10);
    EXPECT_EQ(getProperty(type, "doubled"), Value(20));
    EXPECT_EQ(callMethod(type, "join", 1, 2).text(), "12");
    EXPECT_EQ(getProperty(type, "FOUR"), Value(4));
    EXPECT_EQ(getProperty(type, "KIND"), Value("mammal"));
    EXPECT_EQ(getProperty(type, "SOUND"), Value("…"));
    EXPECT_EQ(errorOf([&] { setProperty(type, "FOUR", 5); }), "Invalid field:FOUR");
    // Fields of objects aren't found on the class, nor static ones on an object.
    EXPECT_TRUE(getProperty(type, "name").isNull());
    EXPECT_TRUE(getProperty(make<Animal>(), "count").isNull());
}

TEST(Reflect, MethodsReadTwiceAreTheSame) {
    Ref<Dog> dog = make<Dog>();
    Value first = getProperty(dog, "speak"), second = getProperty(dog, "speak");
    // Each reading makes a new function object, so equality must compare the object and the method
    // behind it.
    EXPECT_NE(first.rawBody(), second.rawBody());
    EXPECT_EQ(first, second);
    EXPECT_FALSE(first == getProperty(make<Dog>(), "speak"));
    EXPECT_FALSE(first == getProperty(dog, "self"));
    dog = nullptr;
    Object::freeUnused();
    // The variable has let go of the dog, so only the method values keep it alive.
    EXPECT_EQ(first.to<Function>()(3).text(), "wuff3"); // it keeps its object
}

TEST(Reflect, HoldingAPartHoldsTheWhole) {
    // The animal is a temporary that nothing else holds; its embedded spot must keep it from being
    // freed.
    Value spot = getProperty(make<Animal>(), "spot");
    Object::freeUnused();
    setProperty(spot, "x", 5);
    EXPECT_EQ(getProperty(spot, "x"), Value(5));
}

TEST(Reflect, ListsFieldsInOrderOfDeclaration) {
    const Class* dog = Class::resolve("zoo.Dog");
    Array<String> fields = dog->fields(false);
    // The class's own fields come first, then those of its base.
    EXPECT_EQ(fields[0], "tricks");
    EXPECT_EQ(fields[1], "name");
    EXPECT_EQ(fields[2], "legs");
    EXPECT_FALSE(fields.contains("speak"));
    EXPECT_TRUE(dog->fields(true).contains("speak"));
}

TEST(Reflect, EnumValuesAreReachableByName) {
    const Enum* mood = Enum::resolve("zoo.Mood");
    EXPECT_EQ(getProperty(mood, "Wild"), Value(Mood::Wild));
    EXPECT_EQ(Value(Mood::Wild).text(), "Wild");
    EXPECT_EQ(Value(Mood::Wild).to<Mood>(), Mood::Wild);
    EXPECT_EQ(Value(STRONG), Value(16));
    // A plain enum is only a number to scripts and isn't registered.
    EXPECT_FALSE(Enum::resolve("zoo.Strength"));
    // A value can carry arguments, which are lost when it becomes a Mood again.
    EXPECT_EQ(callMethod(mood, "Wild", 3, "x").text(), "Wild(3,x)");
    EXPECT_EQ(callMethod(mood, "Wild", 3).to<Mood>(), Mood::Wild);
    EXPECT_TRUE(getProperty(mood, "Sleepy").isNull());
}

TEST(Reflect, TextsListsAndMapsAnswerByName) {
    Array<> list{3, 1, 2};
    Map<String, int> map{{"a", 1}};
    Function compare = [](int a, int b) { return a - b; };
    Function twice = [](int a) { return a * 2; };
    Function isOdd = [](int a) { return a % 2 == 1; };
    // The rows share one list and one map, so their order counts. The list goes from 3,1,2 by push
    // and sort to 1,2,3,4, then insert puts 0 in front; map, filter and slice leave it alone.
    // Positions in texts count characters, not bytes: the ö is at 2.
    const struct {
        Value on;
        const char* method;
        Array<> arguments;
        const char* result;
    } cases[] = {
        {"Größe", "charAt", {2}, "ö"},
        {"Größe", "charCodeAt", {9}, "null"},
        {"a-b-c", "lastIndexOf", {"-"}, "3"},
        {"a-b-c", "split", {"-"}, "[a,b,c]"},
        {"abc", "substr", {1}, "bc"},
        {"abc", "substring", {2, 0}, "ab"},
        {Class::resolve("String"), "fromCharCode", {0x266A}, "♪"},
        {list, "push", {4}, "4"},
        {list, "sort", {compare}, "null"},
        {list, "map", {twice}, "[2,4,6,8]"},
        {list, "filter", {isOdd}, "[1,3]"},
        {list, "slice", {1, -1}, "[2,3]"},
        {list, "insert", {0, 0}, "null"},
        {list, "remove", {9}, "false"},
        {list, "join", {"-"}, "0-1-2-3-4"},
        {map, "get", {"b"}, "null"},
        {map, "set", {"b", 2}, "null"},
        {map, "exists", {"b"}, "true"},
        {map, "toString", {}, "[a => 1, b => 2]"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(callMethod(c.on, c.method, c.arguments.getBody()->data(), c.arguments.length).text().view(),
                  c.result)
            << c.method;
    EXPECT_EQ(getProperty("♪♪", "length"), Value(2));
    EXPECT_EQ(getProperty(list, "length"), Value(5));
    // Taken before the map is emptied, and still gives both keys.
    Value keys = callMethod(map, "keys");
    callMethod(map, "clear"); // the walk goes on over what was there
    EXPECT_EQ(callMethod(keys, "next").text(), "a");
    EXPECT_EQ(callMethod(keys, "next").text(), "b");
    EXPECT_EQ(callMethod(keys, "hasNext"), Value(false));
}

TEST(Reflect, ASiteFollowsChangingObjects) {
    MemberSite name("name");
    Ref<Animal> animal = make<Animal>("cat");
    // The second round meets the same kinds again after others, so anything the site remembers of
    // one class must not be used for the next.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(name.get(animal).text(), "cat");
        EXPECT_EQ(name.get(make<Dog>()).text(), "dog");
        EXPECT_EQ(name.get(Record{{"name", "record"}}).text(), "record");
        EXPECT_TRUE(name.get(nullptr).isNull());
        EXPECT_TRUE(name.get(make<Spot>()).isNull());
    }
    name.set(animal, "cow");
    EXPECT_EQ(animal->name, "cow");
}

TEST(Reflect, HeadersWithUnclearMembersAreRefused) {
    const std::pair<const char*, const char*> cases[] = {
        {"struct A : Object { void f(int); void f(String); };", "A.f has another public form at line 2"},
        {"struct A : Object { A(int); A(String); };", "A has another public constructor at line 2"},
        {"struct A : Object { Unknown x; };", "unknown type name 'Unknown'"},
    };
    // The process number keeps test runs at the same time apart.
    std::string header = testing::TempDir() + "refused-" + std::to_string(getpid()) + ".h";
    for (const auto& [text, message] : cases) {
        std::ofstream(header) << "#include \"runtime/reflect.h\"\n" << text;
        // The paths are relative, so the test must run from the folder that holds scripts and
        // engine.
        FILE* output =
            popen(("scripts/reflect.py " + header + " -- -std=c++20 -fdeclspec -Iengine 2>&1").c_str(), "r");
        // All zeros, and one byte less is read, so the text always ends.
        char said[4096] = "";
        fread(said, 1, sizeof said - 1, output);
        EXPECT_NE(pclose(output), 0);
        EXPECT_NE(std::string(said).find(header + ":2: error: "), std::string::npos) << said;
        EXPECT_NE(std::string(said).find(message), std::string::npos) << said;
    }
    std::remove(header.c_str());
}

} // namespace
