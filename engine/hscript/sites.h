#pragma once

#include "runtime/reflect.h"

// Each place in a script that uses a name remembers where it was found last time.
namespace hscript {

class EntrySite { // in a record, or among the variables of an interpreter
  public:
    EntrySite(const String& key, uint32_t hash) : key(key), hash(hash) {}

    Value* find(Table& table) { // null when absent
        bool isThere = index < table.end() && table.entry(index).key.rawBody() == key.rawBody();
        return isThere ? &table.entryAt(index).value : search(table);
    }
    void set(Table& table, const Value& value) {
        if (Value* found = find(table)) *found = value;
        else table.set(key, hash, value);
    }

  private:
    Value* search(Table& table);
    Value key;
    uint32_t hash;
    int index = 0;
};

struct GlobalSite : EntrySite {
    explicit GlobalSite(Name name) : EntrySite(name.text(), name.text().hash()), name(name) {}
    Name name;
    Value outside; // what the name means while there is no such variable
};

class FieldSite {
  public:
    explicit FieldSite(Name name) : name(name), member(name), entry(name.text(), name.hash()) {}

    Value get(const Value& object) {
        if (object.kind() != Value::Kind::Record) return member.get(object);
        const Value* found = entry.find(static_cast<RecordBody*>(object.rawBody())->table);
        return found ? *found : Value();
    }
    Value set(const Value& object, const Value& value) {
        if (object.kind() != Value::Kind::Record) return member.set(object, value);
        entry.set(static_cast<RecordBody*>(object.rawBody())->table, value);
        return value;
    }
    Value call(const Value& object, const Value* arguments, int count) {
        return member.call(object, arguments, count);
    }

    Name name;

  private:
    MemberSite member;
    EntrySite entry;
};

} // namespace hscript
