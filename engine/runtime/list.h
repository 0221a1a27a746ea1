#pragma once

#include "runtime/value.h"

#include <algorithm>
#include <initializer_list>

class ListWalk;

// The shared body of a list. It always holds dynamic values, whatever the type of the handles to it:
// so one list can sit in a typed field, in a script and in the save at once.
class ArrayBody final : public Container {
  public:
    ArrayBody() = default;
    ~ArrayBody() override { resize(0), reserve(0); }

    int size() const { return count; }
    const Value* data() const { return items; }
    const Value& at(int index) const { return unsigned(index) < unsigned(count) ? items[index] : nothing; }
    void set(int index, Value value); // grows the list; a negative index writes nothing
    void insert(int index, Value value); // a negative index counts from the end
    void push(Value value) {
        beforeChange();
        if (count == capacity) reserve(capacity ? capacity * 2 : 4);
        new (items + count++) Value(std::move(value));
    }
    Value take(int index); // removes and gives it; null outside
    void removeRange(int start, int length);
    template <class F> void removeIf(F goes) { // in one pass
        beforeChange();
        Value* const rest =
            std::stable_partition(items, items + count, [&](const Value& item) { return !goes(item); });
        removeRange(int(rest - items), int(items + count - rest));
    }
    int indexOf(const Value& value, int from = 0) const;
    void resize(int size);
    void reserve(int size);
    void reverse();
    // Stable. `before(a, b)` is below 0 when a comes first.
    void sort(int (*compare)(void* context, const Value& a, const Value& b), void* context);
    // What a gap in the list reads as: null, or 0 or false in a list of numbers or flags.
    Value filler;

  private:
    void addHeld(Held& held) const override {
        for (int i = 0; i < count; ++i) add(items[i], held);
    }
    void empty() override { resize(0); }

    friend class ListWalk;
    struct Walk { // the elements as some loops saw them when they began
        const Value* items;
        int count;
        int loops;
        bool left; // the list has changed since and these elements belong to the loops
    };
    void beforeChange() {
        if (walk) [[unlikely]]
            leaveElementsToLoops();
    }
    void leaveElementsToLoops();

    static const Value nothing;
    Value* items = nullptr;
    int count = 0, capacity = 0;
    Walk* walk = nullptr;
};

// Walks the elements that a list holds now, whatever happens to the list meanwhile:
//     for (const Value& member : ListWalk(members)) …
// Costs nothing until somebody changes the list; only then are the elements copied.
class ListWalk {
  public:
    explicit ListWalk(ArrayBody* list);
    template <class T> explicit ListWalk(const Array<T>& list) : ListWalk(list.getBody()) {}
    ListWalk(const ListWalk&) = delete;
    ~ListWalk();
    const Value* begin() const { return walk ? walk->items : nullptr; }
    const Value* end() const { return walk ? walk->items + walk->count : nullptr; }

  private:
    Ref<ArrayBody> list;
    ArrayBody::Walk* walk = nullptr;
};

// A typed handle to a shared list; Array<> holds anything. A new handle has an empty list of its own,
// Array(nullptr) has none. Whoever reads an element gets it converted to T.
template <class T> class Array {
  public:
    Array() : body(Ref<ArrayBody>::adopt(new ArrayBody)) { fill(); }
    Array(std::nullptr_t) {}
    Array(std::initializer_list<T> items) : Array() {
        body->reserve(int(items.size()));
        for (const T& item : items) body->push(item);
    }
    template <class U> explicit Array(const Array<U>& other) : body(other.getBody()) {}
    static Array of(ArrayBody* body) {
        Array result(nullptr);
        result.body = body;
        return result;
    }
    ArrayBody* getBody() const { return body.get(); }
    bool isNull() const { return !body; }

    READ_PROPERTY(int, length);
    int get_length() const { return body->size(); }
    T operator[](int index) const { return From<T>::value(body->at(index)); } // null, 0 or false outside
    void set(int index, T value) { body->set(index, std::move(value)); }

    int push(T value) {
        body->push(std::move(value));
        return length;
    }
    T pop() { return From<T>::value(body->take(length - 1)); }
    T shift() { return From<T>::value(body->take(0)); }
    void unshift(T value) { body->insert(0, std::move(value)); }
    void insert(int index, T value) { body->insert(index, std::move(value)); }
    bool remove(const T& value) { // the first equal element
        int index = indexOf(value);
        if (index < 0) return false;
        body->take(index);
        return true;
    }
    int indexOf(const T& value, int from = 0) const { return body->indexOf(value, from); }
    bool contains(const T& value) const { return indexOf(value) >= 0; }
    void resize(int size) { body->resize(size); }
    void clear() { body->resize(0); }
    void reverse() { body->reverse(); }

    Array copy() const { return slice(0); }
    Array concat(const Array& other) const {
        Array result = copy();
        for (int i = 0; i < other.length; ++i) result.body->push(other.body->at(i));
        return result;
    }
    // Negative positions count from the end.
    Array slice(int start, int end = 0x7fffffff) const {
        int size = length;
        start = start < 0 ? std::max(0, start + size) : start;
        end = end < 0 ? end + size : std::min(end, size);
        Array result;
        for (int i = start; i < end; ++i) result.body->push(body->at(i));
        return result;
    }
    Array splice(int start, int count) { // removes and gives them
        int size = length;
        start = start < 0 ? std::max(0, start + size) : std::min(start, size);
        count = std::max(0, std::min(count, size - start));
        Array removed = slice(start, start + count);
        body->removeRange(start, count);
        return removed;
    }
    String join(const String& separator) const {
        std::string result;
        for (int i = 0; i < length; ++i) {
            if (i) result += separator.view();
            result += body->at(i).text().view();
            Room::needText(result.size());
        }
        return result;
    }
    template <class F> auto map(F change) const {
        Array<std::decay_t<decltype(change((*this)[0]))>> result;
        for (int i = 0; i < length; ++i) result.push(change((*this)[i]));
        return result;
    }
    template <class F> Array filter(F keep) const {
        Array result;
        for (int i = 0; i < length; ++i)
            if (keep((*this)[i])) result.body->push(body->at(i));
        return result;
    }
    // Stable; compare(a, b) is below 0 when a comes first.
    template <class F> void sort(F compare) {
        body->sort(
            [](void* context, const Value& a, const Value& b) -> int {
                return (*static_cast<F*>(context))(From<T>::value(a), From<T>::value(b));
            },
            &compare);
    }

    // Walks by position, so elements may be added and removed meanwhile. Holds the list: scripts may put another one
    // where it stands.
    struct Iterator {
        Ref<ArrayBody> body;
        int index;
        T operator*() const { return From<T>::value(body.get()->at(index)); }
        Iterator& operator++() { return ++index, *this; }
        bool operator!=(const Iterator&) const { return index < body.get()->size(); }
    };
    Iterator begin() const { return {&*body, 0}; }
    Iterator end() const { return {nullptr, 0}; }

    friend bool operator==(const Array& a, const Array& b) { return a.getBody() == b.getBody(); } // the same list

  private:
    void fill() {
        if constexpr (std::is_same_v<T, int> || std::is_same_v<T, double> || std::is_same_v<T, bool>) body->filler = T();
    }
    Ref<ArrayBody> body;
};

template <class T> Value::Value(const ::Array<T>& list) : Value(Kind::Array, list.getBody()) {}

template <class T> struct From<Array<T>> {
    static Array<T> value(const Value& value) {
        return Array<T>::of(value.kind() == Value::Kind::Array ? static_cast<ArrayBody*>(value.rawBody()) : nullptr);
    }
};
