#pragma once

#include "flixel/FlxBasic.h"
#include "runtime/iterator.h"

namespace flixel::group {

// Members in drawing order, the last on top. The list may hold empty slots, which everything skips.
// Loops walk a snapshot: members may come, go and destroy each other meanwhile, each is visited once.
class FlxTypedGroup : public FlxBasic {
  public:
    explicit FlxTypedGroup(int maxSize = 0) : maxSize(maxSize) {}

    Array<Ref<FlxBasic>> members;
    int maxSize;
    READ_PROPERTY(int, length); // empty slots included
    int get_length() const { return members.length; }

    // Goes into the first empty slot, else to the end. Gives the object.
    virtual Ref<FlxBasic> add(Ref<FlxBasic> object);
    virtual Ref<FlxBasic> insert(int position, Ref<FlxBasic> object);
    // Leaves an empty slot unless `splice`. The object is not destroyed.
    virtual Ref<FlxBasic> remove(Ref<FlxBasic> object, bool splice = false);
    virtual void clear();
    void forEach(Function action, bool recurse = false);
    void forEachAlive(Function action, bool recurse = false);
    void forEachExists(Function action, bool recurse = false);
    void sort(Function compare, int order = -1); // FlxSort.byY and its kin
    // The first member of the class that doesn't exist, revived, else a new one.
    Ref<FlxBasic> recycle(const Class* type = nullptr, Function factory = nullptr, bool force = false,
                          bool revive = true);
    Ref<FlxBasic> getFirstAlive() const;
    Ref<FlxBasic> getFirstAvailable(const Class* type = nullptr, bool force = false) const;
    int countLiving() const;
    // What `for (member in group)` walks in scripts: the members of that moment, without empty slots.
    Ref<Iterator> iterator() const;

    void update(double elapsed) override;
    void draw() override;
    void destroy() override;

    // For C++: gives back what came in, with its type.
    template <class T> Ref<T> add(const Ref<T>& object) {
        add(Ref<FlxBasic>(object));
        return object;
    }
    template <class T> Ref<T> insert(int position, const Ref<T>& object) {
        insert(position, Ref<FlxBasic>(object));
        return object;
    }
};

class FlxGroup : public FlxTypedGroup {
  public:
    using FlxTypedGroup::FlxTypedGroup;
};

// The same group, with a list that C++ reads as T: for (Ref<Note> note : notes->all()).
template <class T> class GroupOf : public FlxTypedGroup {
  public:
    using FlxTypedGroup::FlxTypedGroup;
    Array<Ref<T>> all() const { return Array<Ref<T>>::of(members.getBody()); }
    Ref<T> at(int index) const { return all()[index]; }
};

} // namespace flixel::group
