/*
 * Measures how fast members are reached by name through the runtime's tables, on a small class
 * made for it. The member table describes a field by its place, and a property and a method by
 * functions; sprite() registers it on its first call and returns a new object. The benchmarks use
 * that object by Name or through a MemberSite, ask for its class and convert it back.
 */
#include "runtime/tables.h"

#include <benchmark/benchmark.h>

namespace {

class Sprite : public Object {
  public:
    // Has to stay the first data member: the table gives its place as sizeof(Object), right behind
    // the base.
    double x = 0;
    double get_alpha() const { return alpha; }
    double set_alpha(double value) { return alpha = value; }
    double alpha = 1;
};
// The cast is unchecked, so only a Sprite may be passed.
Sprite* self(Counted* object) { return static_cast<Sprite*>(static_cast<Object*>(object)); }

// As scripts/reflect.py writes them, among as many others as a sprite has.
Member members[150] = {
    {.text = "x",
     .kind = Member::Kind::Field,
     .hasPlace = true,
     .distance = sizeof(Object),
     .type = &tables::typeOps<double>},
    {.text = "alpha",
     .kind = Member::Kind::Property,
     .type = &tables::typeOps<double>,
     .get = [](Counted* object) -> Value { return self(object)->get_alpha(); },
     .set = [](Counted* object, const Value& value) -> Value {
         return self(object)->set_alpha(value.to<double>());
     }},
    {.text = "move",
     .kind = Member::Kind::Method,
     .call = [](Counted* object, const Value* values, int count) -> Value {
         tables::Arguments a{values, count};
         return self(object)->x += a.get<double>(0) + a.get<double>(1);
     }},
};

Value sprite() {
    // Many benchmarks call sprite(), but a static's initializer runs once, so the table is added a
    // single time.
    static const bool added = [] {
        // The table keeps only pointers to the characters, so the strings must live as long as it
        // does, hence static.
        static std::string names[std::size(members)];
        // Starts behind the three written entries. The rest, other3 to other149, are copies of x
        // under new names and share its place.
        for (size_t i = 3; i < std::size(members); ++i) {
            names[i] = "other" + std::to_string(i);
            members[i] = members[0];
            members[i].text = names[i].c_str();
        }
        static const tables::ClassTable table{"Sprite", &typeid(Sprite), members, int(std::size(members))};
        tables::add(&table, 1, nullptr, 0, nullptr, 0);
        return true;
    }();
    (void)added;
    return make<Sprite>();
}

void readField(benchmark::State& state) {
    Value object = sprite();
    // Made ahead of the loop, so turning text into a Name is not measured.
    Name name = "x";
    for (auto _ : state) benchmark::DoNotOptimize(getProperty(object, name));
}
void readProperty(benchmark::State& state) {
    Value object = sprite();
    Name name = "alpha";
    for (auto _ : state) benchmark::DoNotOptimize(getProperty(object, name));
}
void writeField(benchmark::State& state) {
    Value object = sprite();
    Name name = "x";
    for (auto _ : state) benchmark::DoNotOptimize(setProperty(object, name, 1.5));
}
void readAtSite(benchmark::State& state) {
    Value object = sprite();
    // One site serves all rounds, as one place in a script would.
    MemberSite site("x");
    for (auto _ : state) benchmark::DoNotOptimize(site.get(object));
}
void callAtSite(benchmark::State& state) {
    Value object = sprite();
    MemberSite site("move");
    // move adds both to x, so x grows by 3.5 a round.
    const Value arguments[] = {1.5, 2};
    for (auto _ : state) benchmark::DoNotOptimize(site.call(object, arguments, 2));
}
void askForClass(benchmark::State& state) {
    Value object = sprite();
    for (auto _ : state) benchmark::DoNotOptimize(classOf(object.rawObject()));
}
void convertToClass(benchmark::State& state) {
    Value object = sprite();
    for (auto _ : state) benchmark::DoNotOptimize(object.to<Ref<Sprite>>());
}
BENCHMARK(readField);
BENCHMARK(readProperty);
BENCHMARK(writeField);
BENCHMARK(readAtSite);
BENCHMARK(callAtSite);
BENCHMARK(askForClass);
BENCHMARK(convertToClass);

} // namespace
