/*
 * Finds containers that only circles keep alive and frees them. From each one's reference count it
 * takes off the references that other containers hold; a remainder above 0 marks it, and all it
 * reaches, as needed. The others are emptied together and then let go.
 */
#include "runtime/value.h"

// The last container moves into the free place, so `place` stays its index in all().
Container::~Container() {
    all().back()->place = place;
    all()[place] = all().back();
    all().pop_back();
}

void Container::add(const Value& value, Held& held) {
    switch (value.kind()) {
    case Value::Kind::Array:
    case Value::Kind::Map:
    case Value::Kind::Record:
    case Value::Kind::Function: held.push_back(static_cast<Container*>(value.rawBody())); break;
    default: break;
    }
}

void Container::freeCircles() {
    // A copy, because destructors further down reorder all().
    const Held containers = all();
    std::vector<int> outside; // references to each that come from elsewhere
    for (const Container* each : containers) outside.push_back(each->referenceCount());
    Held held;
    const auto heldBy = [&held](const Container* holder) -> const Held& {
        held.clear();
        holder->addHeld(held);
        return held;
    };
    // Two lists that hold only each other go from 1 to 0; a variable that holds one of them leaves
    // that one at 1.
    for (const Container* each : containers)
        for (const Container* one : heldBy(each)) --outside[one->place];

    Held needed;
    for (Container* each : containers)
        if (outside[each->place] > 0) needed.push_back(each);
    while (!needed.empty()) {
        const Container* next = needed.back();
        needed.pop_back();
        for (Container* one : heldBy(next))
            if (outside[one->place] == 0) outside[one->place] = 1, needed.push_back(one);
    }

    std::vector<Ref<Container>> circles; // each waits until all are empty
    for (Container* each : containers)
        if (outside[each->place] == 0) circles.emplace_back(each);
    for (const Ref<Container>& each : circles) each->empty();
    circles.clear();
    Room::haveLooked();
}
