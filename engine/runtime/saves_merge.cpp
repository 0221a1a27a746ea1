/*
 * Merges two versions of a slot, given the state before them. `saves::merge` goes through what the
 * others hold and changes the tables of `mine` in place, down into records and maps that both
 * have. What only `mine` holds stays, even if the others have removed it.
 */
#include "runtime/saves.h"

// Two copies of the game have written the same slot.

static bool isBetter(const Value& a, const Value& b) { return a.toFloat() > b.toFloat(); }

static bool areSame(const Value& a, const Value& b) {
    return saves::encode({{"value", a}}) == saves::encode({{"value", b}});
}

static Table* tableOf(const Value& value) {
    if (value.kind() == Value::Kind::Record) return &static_cast<RecordBody*>(value.rawBody())->table;
    return value.kind() == Value::Kind::Map ? &static_cast<MapBody*>(value.rawBody())->table : nullptr;
}

static void mergeTables(Table& mine, const Table& before, const Table& others, bool isMap) {
    for (int i = 0; i < others.end(); ++i) {
        const Table::Entry& theirs = others.entry(i);
        if (theirs.key.isNull()) continue;
        const Value* own = mine.find(theirs.key, theirs.hash);
        const Value* old = before.find(theirs.key, theirs.hash);
        if (!own) {
            // A key that `mine` has removed from a record stays away; a map gets it back.
            if (!old || isMap) mine.set(theirs.key, theirs.hash, theirs.value);
        } else if (own->kind() == theirs.value.kind() &&
                   tableOf(*own)) { // others hold it too: it stays the same
            // Without a table of this kind before, everything inside counts as new.
            static const Table nothing;
            const Table* inner = old && old->kind() == own->kind() ? tableOf(*old) : &nothing;
            mergeTables(*tableOf(*own), *inner, *tableOf(theirs.value), own->kind() == Value::Kind::Map);
        } else if (old && areSame(*own, *old)) {
            mine.set(theirs.key, theirs.hash, theirs.value);
        } else if (isMap && !(old && areSame(theirs.value, *old)) && isBetter(theirs.value, *own)) {
            // Both sides changed or added it, so the larger number wins, in maps only: 7 here and
            // 9 there give 9, while a record keeps 7.
            mine.set(theirs.key, theirs.hash, theirs.value);
        }
    }
}

void saves::merge(const Record& mine, const Record& before, const Record& others) {
    mergeTables(mine.getBody()->table, before.getBody()->table, others.getBody()->table, false);
}
