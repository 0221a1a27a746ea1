#include "runtime/object.h"

#include "runtime/error.h"

#include <vector>

int Object::living = 0;

static std::vector<Object*>& waiting() {
    static std::vector<Object*> objects;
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
