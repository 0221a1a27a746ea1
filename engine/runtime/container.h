#pragma once

#include "runtime/object.h"

#include <vector>

class Value;

// Lists, maps, records and functions may hold each other in a circle: rooms that know their neighbours, a child
// that knows its parent. No count of references ever frees those, so somebody has to look for them.
class Container : public Counted {
  public:
    // Frees all that only circles hold. What anything else holds stays, with all that hangs on it. For moments
    // when no code runs inside a container.
    static void freeCircles();

  protected:
    using Held = std::vector<Container*>;

    Container() : place(uint32_t(all().size())) { all().push_back(this); }
    ~Container() override;
    // Who doesn't tell what he holds counts as anything else.
    virtual void addHeld(Held&) const {}
    static void add(const Value& value, Held& held);
    virtual void empty() {}

  private:
    static Held& all() {
        static Held& containers = *new Held; // never destroyed: static fields let go of theirs at the end
        return containers;
    }
    uint32_t place; // in the list of all
};
