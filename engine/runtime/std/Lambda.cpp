/*
 * Offers the list functions for lists and maps alike, by first turning either into a list with
 * `array`. Null and anything else raise an error there.
 */
#include "runtime/std/Lambda.h"

#include "runtime/error.h"

Array<> Lambda::array(const Value& items) {
    if (items.isNull()) throwNullReference();
    // A copy, so a callback that adds to or removes from the original doesn't disturb the walk.
    if (items.kind() == Value::Kind::Array) return items.to<Array<>>().copy();
    Array<> result;
    Map<Value> map = items.to<Map<Value>>();
    if (map.isNull()) raise(items.text() + " is no list");
    for (const Value& key : map.keys()) result.push(map[key]);
    return result;
}

Array<> Lambda::map(const Value& items, const Function& change) { return array(items).map(change); }

Array<> Lambda::filter(const Value& items, const Function& keep) {
    return array(items).filter([&](const Value& item) { return keep(item).toBool(); });
}

int Lambda::indexWhere(const Value& items, const Function& test, bool result) {
    Array<> list = array(items);
    for (int i = 0; i < list.length; ++i)
        if (test(list[i]).toBool() == result) return i;
    return -1;
}

Value Lambda::find(const Value& items, const Function& test) {
    // Where none fits, the index is -1, for which the list gives null.
    return array(items)[indexWhere(items, test, true)];
}

void Lambda::iter(const Value& items, const Function& action) {
    for (const Value& item : array(items)) action(item);
}

Value Lambda::fold(const Value& items, const Function& join, Value first) {
    // Summing 1, 2, 3 from 0 calls join(1, 0), join(2, 1) and join(3, 3), which gives 6.
    for (const Value& item : array(items)) first = join(item, first);
    return first;
}

int Lambda::count(const Value& items, const Function& test) {
    return test ? filter(items, test).length : array(items).length;
}
