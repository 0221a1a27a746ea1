#include "runtime/object.h"

#include "runtime/error.h"
#include "runtime/reflect.h"

#include <vector>

// Freeing a list frees what it holds, and so on down. A chain of a million records must not become a million
// nested calls, so from some depth on they wait for the outermost one.
void Counted::unused() {
    static constexpr int DEEPEST = 200;
    static int depth = 0;
    static std::vector<Counted*>& tooDeep = *new std::vector<Counted*>; // never destroyed, see below
    if (depth == DEEPEST) return tooDeep.push_back(this);
    ++depth;
    delete this;
    --depth;
    while (depth == 0 && !tooDeep.empty()) {
        Counted* next = tooDeep.back();
        tooDeep.pop_back();
        next->unused();
    }
}

int Object::living = 0;
Object* Object::unfinished = nullptr;
static std::exception_ptr failure; // of the unfinished one

void Object::noteFailure() {
    unfinished = this;
    failure = std::current_exception();
}

void Object::raiseFailure(Object* made) {
    if (unfinished != made) return; // one inside it
    unfinished = nullptr;
    try {
        if (hasField(made, "destroy")) callMethod(made, "destroy");
    } catch (const std::exception&) { // what is missing has been told already
    }
    std::rethrow_exception(std::exchange(failure, nullptr));
}

// Never destroyed: static fields let go of their objects while the program ends.
static std::vector<Object*>& waiting() {
    static std::vector<Object*>& objects = *new std::vector<Object*>;
    return objects;
}

void Object::unused() {
    if (waitsForEnd) return; // picked up again and dropped again within one frame
    waitsForEnd = true;
    waiting().push_back(this);
}

void Object::freeUnused() {
    // Freeing one object can leave others unused: those join the end of the list.
    std::vector<Object*>& objects = waiting();
    for (size_t i = 0; i < objects.size(); ++i) {
        Object* object = objects[i];
        object->waitsForEnd = false;
        if (object->referenceCount() == 0) delete object;
    }
    objects.clear();
}

void throwNullReference() { raise("Null Object Reference"); }
