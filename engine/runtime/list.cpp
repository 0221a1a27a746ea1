/*
 * Stores the elements of a list in one block of raw memory and lets loops go on over it while the
 * list changes. A ListWalk registers a Walk on the list, and nested loops share it. The first
 * change that goes through beforeChange() leaves the old block to those loops and goes on with a
 * copy. The last loop to end then frees that block, or just takes the Walk off if nothing changed.
 */
#include "runtime/script_call.h"
#include "runtime/value.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <vector>

const Value ArrayBody::nothing;

// Values may be moved as plain bytes: they hold no pointer to themselves.
void ArrayBody::reserve(int size) {
    // Never cuts off elements: to free the block, the list has to be emptied first, as the
    // destructor does.
    if (size < count) return;
    beforeChange();
    Room::need(size_t(size) * sizeof(Value));
    Room::give(size_t(capacity) * sizeof(Value));
    if (size == 0) {
        std::free(static_cast<void*>(items));
        items = nullptr, capacity = 0;
        return;
    }
    void* moved = std::realloc(static_cast<void*>(items), size_t(size) * sizeof(Value));
    if (!moved) throw std::bad_alloc();
    Room::take(size_t(size) * sizeof(Value));
    items = static_cast<Value*>(moved);
    capacity = size;
}

void ArrayBody::set(int index, Value value) {
    if (index < 0) return;
    beforeChange();
    if (index >= count) resize(index + 1);
    items[index] = std::move(value);
}

// Appends, then rotates the new value into place: x at 1 in a, b, c gives a, b, c, x and then a,
// x, b, c. An index of -1 lands before the last element, and one too far out is clamped to an end.
void ArrayBody::insert(int index, Value value) {
    if (index < 0) index = std::max(0, count + index);
    index = std::min(index, count);
    push(std::move(value));
    std::rotate(items + index, items + count - 1, items + count);
}

Value ArrayBody::take(int index) {
    // As unsigned, a negative index is huge, so this one test catches it as well as an empty list.
    if (unsigned(index) >= unsigned(count)) return {};
    beforeChange();
    Value taken = std::move(items[index]);
    std::memmove(static_cast<void*>(items + index), items + index + 1,
                 size_t(count - index - 1) * sizeof(Value));
    --count;
    return taken;
}

// Doesn't check its range: start and length must lie within the list, as splice() and resize() see
// to.
void ArrayBody::removeRange(int start, int length) {
    if (length == 0) return;
    beforeChange();
    // Out of the list first: letting go of a value may run code that looks at it.
    std::vector<Value> removed(std::make_move_iterator(items + start),
                               std::make_move_iterator(items + start + length));
    std::memmove(static_cast<void*>(items + start), items + start + length,
                 size_t(count - start - length) * sizeof(Value));
    count -= length;
}

int ArrayBody::indexOf(const Value& value, int from) const {
    // Objects match by identity, so comparing kind and body is enough.
    if (value.isObject() || value.isNull()) { // what groups ask with every new member
        for (int i = std::max(from, 0); i < count; ++i)
            if (items[i].kind() == value.kind() && (value.isNull() || items[i].rawBody() == value.rawBody()))
                return i;
        return -1;
    }
    for (int i = std::max(from, 0); i < count; ++i)
        if (items[i] == value) return i;
    return -1;
}

void ArrayBody::resize(int size) {
    size = std::max(size, 0);
    if (size < count) return removeRange(size, count - size);
    // At least doubles, so that growing one by one doesn't move the block each time.
    if (size > capacity) reserve(std::max(size, capacity * 2));
    while (count < size) new (items + count++) Value(filler);
}

void ArrayBody::reverse() {
    beforeChange();
    std::reverse(items, items + count);
}

void ArrayBody::sort(int (*compare)(void*, const Value&, const Value&), void* context) {
    // On a copy: the comparison may be a script that touches the list, or that contradicts itself.
    std::vector<Value> sorted(items, items + count), merged(sorted.size());
    size_t size = sorted.size();
    // Merges runs of 1, 2, 4 and so on. With 5 elements the last pass merges 0 to 3 with the lone
    // 4.
    for (size_t width = 1; width < size; width *= 2) {
        for (size_t left = 0; left < size; left += 2 * width) {
            ScriptCall::attend();
            size_t middle = std::min(left + width, size), right = std::min(left + 2 * width, size);
            size_t a = left, b = middle;
            for (size_t out = left; out < right; ++out) {
                // Equal elements come from the left run first, which keeps the sort stable. The
                // bounds are tested before the comparison, so even contradictory answers can't
                // lead out of the runs.
                bool takeFirst = b == right || (a < middle && compare(context, sorted[a], sorted[b]) <= 0);
                merged[out] = std::move(sorted[takeFirst ? a++ : b++]);
            }
        }
        sorted.swap(merged);
    }
    beforeChange();
    // The comparison may have changed the length: surplus sorted values are dropped, and elements
    // added at the end stay there.
    int still = std::min(count, int(size));
    for (int i = 0; i < still; ++i) items[i] = std::move(sorted[size_t(i)]);
}

// The loops keep the old block because they hold pointers into it; the list gets the copy. A loop
// that starts later gets a Walk of its own.
void ArrayBody::leaveElementsToLoops() {
    Walk* left = std::exchange(walk, nullptr);
    left->left = true;
    Value* old = items;
    items = static_cast<Value*>(std::malloc(size_t(std::max(capacity, 1)) * sizeof(Value)));
    if (!items) throw std::bad_alloc();
    for (int i = 0; i < count; ++i) new (items + i) Value(old[i]);
}

ListWalk::ListWalk(ArrayBody* list) : list(list) {
    // Without a Walk, begin() and end() are both null and the loop body doesn't run.
    if (!list || list->count == 0) return;
    if (list->walk) ++list->walk->loops;
    else list->walk = new ArrayBody::Walk{list->items, list->count, 1, false};
    walk = list->walk;
}

ListWalk::~ListWalk() {
    if (!walk || --walk->loops > 0) return;
    // The list may have a newer Walk by now, so its `walk` is left alone here.
    if (walk->left) {
        Value* items = const_cast<Value*>(walk->items);
        for (int i = 0; i < walk->count; ++i) items[i].~Value();
        std::free(static_cast<void*>(items));
    } else {
        list->walk = nullptr;
    }
    delete walk;
}
