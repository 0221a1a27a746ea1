/*
 * Keeps entries in an array in order of insertion and, once there are more than a few, a second
 * array of slots that leads from a hash to an entry. Removing only blanks an entry, so positions
 * and probe chains stay intact. The gaps go when a full array is rebuilt, which also decides anew
 * whether slots are needed. Records use the same table for their fields.
 */
#include "runtime/value.h"

#include <cstring>

static constexpr int WITHOUT_SLOTS = 8; // so few entries are found fastest by looking at each

// Keys that compare equal must get the same hash, since a search compares hashes first. Kinds not
// named here hash by the address of their body, without its low bits, which tend to be alike.
uint32_t hashOf(const Value& key) {
    switch (key.kind()) {
    case Value::Kind::String: return key.to<String>().hash();
    case Value::Kind::Int: return uint32_t(key.rawInt()) * 2654435761u;
    case Value::Kind::Float: // 1.0 finds what was stored under 1
        return uint32_t(wholeNumber(key.rawFloat())) * 2654435761u;
    case Value::Kind::Bool: return key.rawBool() ? 1 : 2;
    case Value::Kind::Null: return 0;
    default: return uint32_t(reinterpret_cast<uintptr_t>(key.rawBody()) >> 4) * 2654435761u;
    }
}

// A null key is never found, though it may equal the blanked key of a gap.
int Table::findIndex(const Value& key, uint32_t hash) const {
    if (!slots) {
        for (int i = 0; i < used; ++i)
            if (entries[i].hash == hash && entries[i].key == key && !key.isNull()) return i;
        return -1;
    }
    // Ends because there are at least twice as many slots as entries, so a free one always turns
    // up.
    for (uint32_t slot = hash & uint32_t(slotMask);; slot = (slot + 1) & uint32_t(slotMask)) {
        int index = slots[slot];
        if (index < 0) return -1;
        if (entries[index].hash == hash && entries[index].key == key && !key.isNull()) return index;
    }
}

const Value* Table::find(const Value& key, uint32_t hash) const {
    int index = findIndex(key, hash);
    return index < 0 ? nullptr : &entries[index].value;
}

void Table::set(const Value& key, uint32_t hash, Value value) {
    if (key.isNull()) return; // null marks gaps
    int index = findIndex(key, hash);
    if (index >= 0) {
        entries[index].value = std::move(value);
        return;
    }
    // `used` counts gaps too, so a rebuild can also shrink: 16 used with 3 living gives room for
    // 8, with 10 living for 20.
    if (used == capacity) rebuild(living * 2 < WITHOUT_SLOTS ? WITHOUT_SLOTS : living * 2);
    entries[used].key = key;
    entries[used].value = std::move(value);
    entries[used].hash = hash;
    // The key is known to be absent, so the first free slot ends its chain.
    if (slots) {
        uint32_t slot = hash & uint32_t(slotMask);
        while (slots[slot] >= 0) slot = (slot + 1) & uint32_t(slotMask);
        slots[slot] = used;
    }
    ++used, ++living;
}

bool Table::remove(const Value& key, uint32_t hash) {
    int index = findIndex(key, hash);
    if (index < 0) return false;
    Entry removed = std::move(entries[index]); // freed last: that may run code which looks at the table
    // The slot still points here, so that searches for keys further along the chain don't stop
    // early.
    entries[index].key = entries[index].value = Value();
    --living;
    return true;
}

// The table is already empty and usable when the old entries go, as their values may run code that
// looks at it.
void Table::clear() {
    Entry* old = entries;
    delete[] slots;
    Room::give(size_t(capacity) * sizeof(Entry));
    entries = nullptr, slots = nullptr;
    used = living = capacity = slotMask = 0;
    delete[] old;
}

// Drops the gaps and makes room.
void Table::rebuild(int newCapacity) {
    Entry* old = entries;
    int oldUsed = used;
    Room::need(size_t(newCapacity) * sizeof(Entry));
    entries = new Entry[size_t(newCapacity)];
    Room::take(size_t(newCapacity) * sizeof(Entry));
    Room::give(size_t(capacity) * sizeof(Entry));
    used = 0;
    // Closing gaps moves later entries forward, so positions from findIndex() may no longer hold.
    for (int i = 0; i < oldUsed; ++i)
        if (!old[i].key.isNull()) entries[used++] = std::move(old[i]);
    delete[] old;
    capacity = newCapacity;
    delete[] slots;
    slots = nullptr;
    if (capacity <= WITHOUT_SLOTS) return;
    // A power of two, so that the mask can stand in for a division: capacity 16 gives 32 slots, 20
    // gives 64.
    int size = 16;
    while (size < capacity * 2) size *= 2;
    slots = new int[size_t(size)];
    // Bytes of all ones make each int -1, which means free.
    std::memset(slots, -1, size_t(size) * sizeof(int));
    slotMask = size - 1;
    for (int i = 0; i < used; ++i) {
        uint32_t slot = entries[i].hash & uint32_t(slotMask);
        while (slots[slot] >= 0) slot = (slot + 1) & uint32_t(slotMask);
        slots[slot] = i;
    }
}

Array<String> Record::fields() const {
    Array<String> names;
    for (int i = 0; i < body->table.end(); ++i)
        if (const Value& key = body->table.entry(i).key; !key.isNull()) names.getBody()->push(key);
    return names;
}

// Reuses the stored hashes and leaves gaps behind; lists and records inside are shared with the
// original.
Record Record::copy() const {
    Record result;
    for (int i = 0; i < body->table.end(); ++i)
        if (const Table::Entry& entry = body->table.entry(i); !entry.key.isNull())
            result.body->table.set(entry.key, entry.hash, entry.value);
    return result;
}
