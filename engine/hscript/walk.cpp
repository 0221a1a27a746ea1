/*
 * Turns what a loop runs over into a state, once, and then steps through that. Lists are read by
 * index, with `position` kept by the caller; other states are asked through hasNext() and next().
 * Pairs lie flat in a list, so a state from pairsOf() has to be read with nextPair().
 */
#include "hscript/walk.h"

#include "runtime/reflect.h"

namespace hscript {

static const Name HAS_NEXT = "hasNext", NEXT = "next";

// Maps are walked as they were at the start, so that entries may come and go meanwhile.
static Array<> entriesOf(const Value& map, bool withKeys) {
    const Table& table = static_cast<MapBody*>(map.rawBody())->table;
    Array<> entries;
    for (int i = 0; i < table.end(); ++i) {
        const Table::Entry& entry = table.entry(i);
        // A null key marks a slot without an entry. With keys, a => 1, b => 2 becomes a, 1, b, 2.
        if (entry.key.isNull()) continue;
        if (withKeys) entries.push(entry.key);
        entries.push(entry.value);
    }
    return entries;
}

static Value iteratorOf(const Value& collection, Name maker) {
    if (collection.isNull()) throwNullReference();
    // Something that already is an iterator is used as it stands, so the walk moves it on.
    if (hasField(collection, HAS_NEXT)) return collection;
    if (!hasField(collection, maker)) raise("A "_s + collection.text() + " can't be walked through");
    return callMethod(collection, maker);
}

Value elementsOf(const Value& collection) {
    // The list itself, so elements pushed during the walk are still reached: nextElement() asks
    // for the size at every step.
    if (collection.kind() == Value::Kind::Array) return collection;
    if (collection.kind() == Value::Kind::Map) return entriesOf(collection, false);
    return iteratorOf(collection, "iterator");
}

Value pairsOf(const Value& collection) {
    if (collection.kind() == Value::Kind::Map) return entriesOf(collection, true);
    if (collection.kind() != Value::Kind::Array) return iteratorOf(collection, "keyValueIterator");
    // A new list, unlike in elementsOf(): [x, y] becomes 0, x, 1, y, and what is pushed to the old
    // one later isn't walked.
    Array<> list = collection.to<Array<>>(), pairs;
    for (int i = 0; i < list.length; ++i) pairs.push(i), pairs.push(list[i]);
    return pairs;
}

static bool nextOfIterator(const Value& state, Value& element) {
    if (!callMethod(state, HAS_NEXT).toBool()) return false;
    element = callMethod(state, NEXT);
    return true;
}

bool nextElement(const Value& state, Value& position, Value& element) {
    if (state.kind() != Value::Kind::Array) return nextOfIterator(state, element);
    const ArrayBody* list = static_cast<ArrayBody*>(state.rawBody());
    // `position` has to hold an integer from the start, 0 for the first element.
    int index = position.rawInt();
    if (index >= list->size()) return false;
    element = list->at(index);
    position = index + 1;
    return true;
}

bool nextPair(const Value& state, Value& position, Value& key, Value& value) {
    // Both reads move the same position, over 0 and 1, then 2 and 3; && makes sure the key is read
    // before the value.
    if (state.kind() == Value::Kind::Array)
        return nextElement(state, position, key) && nextElement(state, position, value);
    Value pair;
    if (!nextOfIterator(state, pair)) return false;
    key = getProperty(pair, "key");
    value = getProperty(pair, "value");
    return true;
}

} // namespace hscript
