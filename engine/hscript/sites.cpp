#include "hscript/sites.h"

namespace hscript {

Value* EntrySite::search(Table& table) {
    int found = table.findIndex(key, hash);
    if (found < 0) return nullptr;
    index = found;
    table.entryAt(index).key = key; // an equal text: from now on a look at its address is enough
    return &table.entryAt(index).value;
}

void EntrySite::add(Table& table, const Value& value) { table.set(key, hash, value); }

} // namespace hscript
