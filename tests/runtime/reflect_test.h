/*
 * Gives the reflection tests a small family of classes with members of many kinds: fields,
 * constants, properties, statics, hidden ones and one without a script form. Methods do just
 * enough to show which version ran and with which arguments. Dog overrides what Animal declares,
 * while the classes after it cover inherited constructors, templates and abstract classes.
 */
#pragma once

#include "runtime/reflect.h"

// Classes for reflect_test.cpp, with tables like those of the engine.
namespace zoo {

enum class Mood { Calm, Wild };
enum Strength { WEAK = 1, STRONG = 16 }; // a plain Int in scripts

struct Colour { // too
    Colour(int argb = 0) : argb(argb) {}
    int argb;
    operator Value() const { return argb; }
};

class Spot : public Object {
  public:
    Spot(double x = 0, double y = 0) : x(x), y(y) {}
    // Ties the spot to the object that contains it, so that holding the spot holds the owner.
    HIDDEN Spot(const Object* owner) { embedIn(owner); }
    double x = 0, y = 0;
};

class Animal : public Object {
  public:
    Animal(String name = "nobody", int legs = FOUR) : name(name), legs(legs) {
        // Records the class as seen during construction, which for a Dog is still Animal.
        classWhileBorn = classOf(this);
    }

    String name;
    int legs;
    double weight = 1.5;
    bool tame = false;
    Mood mood = Mood::Calm;
    Strength strength = WEAK;
    Colour colour;
    Ref<Animal> friend_;
    Array<int> ages;
    Function onCall;
    Value anything;
    Spot spot{this};
    const int born = 2020;
    HIDDEN int secret = 1;
    HIDDEN const Class* classWhileBorn = nullptr;
    std::string_view withoutForm;

    PROPERTY(double, speed);
    // Ten times the stored value, so a test can tell the getter from the field.
    double get_speed() const { return speed_ * 10; }
    virtual double set_speed(double value) { return speed_ = value > 5 ? 5 : value; }
    HIDDEN PROPERTY(double, pace);
    double get_pace() const { return speed_; }
    READ_PROPERTY(int, feet);
    int get_feet() const { return legs; }

    virtual String speak(int times = TWICE, String sound = "…") const { return sound + times; }
    // Hidden, as a name may have only one public form.
    HIDDEN String speak(const char* sound) const { return sound; }
    // C++ reserves the word delete, so scripts get the name through the macro.
    SCRIPT_NAME("delete") int remove(const Array<int>& list, Array<int>& changed, Spot& spot) {
        changed.push(list.length);
        return int(spot.x);
    }
    Animal* self() { return this; }
    Mood moodOf(Animal* other) const { return other ? other->mood : mood; }

    inline static int count = 7;
    static constexpr int FOUR = 4, TWICE = 2;
    static constexpr const char* KIND = "mammal";
    static constexpr char SOUND[] = "…";
    static int get_doubled() { return count * 2; }
    // Returns the count and not the value passed: 20 gives 10.
    static int set_doubled(int value) { return count = value / 2; }
    static String join(String a, Value b) { return a + b; }

  protected:
    double speed_ = 1;
};

class ALSO_NAMED("old.Dog") Dog : public Animal {
  public:
    Dog() : Animal("dog") {}
    int tricks = 3;
    // Declares no defaults; calls by name use those of Animal.
    String speak(int times, String sound) const override { return "wuff"_s + times; }
    // Without the limit of 5, unlike the base.
    double set_speed(double value) override { return speed_ = value; }
    String toString() const { return "Dog " + name; }
};

class Cub : public Animal {
  public:
    using Animal::Animal;
};

// Left out of the tables, so its objects count as Dog.
template <class T> class Pack : public Dog {};

class Ghost : public Animal { // abstract
  public:
    virtual void haunt() = 0;
};

} // namespace zoo
