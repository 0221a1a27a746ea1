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
    [[gnu::always_inline]] void set(Table& table, const Value& value) {
        if (Value* found = find(table)) *found = value;
        else add(table, value);
    }

  private:
    Value* search(Table& table);
    void add(Table& table, const Value& value);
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

    const Value& getFromRecord(const Value& record) {
        const Value* found = entry.find(static_cast<RecordBody*>(record.rawBody())->table);
        return found ? *found : nothing;
    }
    [[gnu::always_inline]] void setInRecord(const Value& record, const Value& value) {
        entry.set(static_cast<RecordBody*>(record.rawBody())->table, value);
    }
    Value get(const Value& object) {
        return object.kind() == Value::Kind::Record ? getFromRecord(object) : member.get(object);
    }
    Value set(const Value& object, const Value& value) {
        if (object.kind() != Value::Kind::Record) return member.set(object, value);
        setInRecord(object, value);
        return value;
    }
    Value call(const Value& object, const Value* arguments, int count) {
        return member.call(object, arguments, count);
    }

    Name name;

  private:
    inline static const Value nothing;
    MemberSite member;
    EntrySite entry;
};

} // namespace hscript
