#pragma once

#include "runtime/list.h"

// Entries in the order of insertion, found by hash. Serves maps (keys: texts, whole numbers, objects, enum
// values) and records (keys: interned names kept as texts).
class Table {
  public:
    struct Entry {
        Value key; // null: removed
        Value value;
        uint32_t hash = 0;
    };
    Table() = default;
    Table(const Table&) = delete;
    ~Table() { clear(); }

    int size() const { return living; }
    const Value* find(const Value& key, uint32_t hash) const;
    void set(const Value& key, uint32_t hash, Value value); // a present key keeps its place
    bool remove(const Value& key, uint32_t hash);
    void clear();
    // Walk with index 0, 1, … below end(); entries whose key is null are gaps.
    int end() const { return used; }
    const Entry& entry(int index) const { return entries[index]; }
    // For places that ask for one key again and again: they remember where it was.
    int findIndex(const Value& key, uint32_t hash) const; // -1 when absent
    Entry& entryAt(int index) { return entries[index]; }

  private:
    void rebuild(int capacity);
    Entry* entries = nullptr;
    int* slots = nullptr; // open addressing into entries, -1 free; absent while there are few entries
    int used = 0, living = 0, capacity = 0, slotMask = 0;
};

uint32_t hashOf(const Value& key);

class TableBody : public Container {
  public:
    Table table;

  private:
    void addHeld(Held& held) const override {
        for (int i = 0; i < table.end(); ++i) add(table.entry(i).key, held), add(table.entry(i).value, held);
    }
    void empty() override { table.clear(); }
};

class MapBody final : public TableBody {
  public:
    // The kind of key that a map was made for; scripts may test it.
    enum class Keys : uint8_t { Any, Text, Int, Object, EnumValue };
    explicit MapBody(Keys keys = Keys::Any) : keys(keys) {}
    Keys keys;

    Value get(const Value& key) const {
        const Value* found = table.find(key, hashOf(key));
        return found ? *found : Value();
    }
    void set(const Value& key, Value value) { table.set(key, hashOf(key), std::move(value)); }
    bool exists(const Value& key) const { return table.find(key, hashOf(key)); }
    bool remove(const Value& key) { return table.remove(key, hashOf(key)); }
};

template <class K> constexpr MapBody::Keys keysOf() {
    if constexpr (std::is_same_v<K, String>) return MapBody::Keys::Text;
    else if constexpr (std::is_same_v<K, int>) return MapBody::Keys::Int;
    else if constexpr (std::is_enum_v<K>) return MapBody::Keys::EnumValue;
    else if constexpr (std::is_same_v<K, Value>) return MapBody::Keys::Any;
    else return MapBody::Keys::Object;
}

// A typed handle to a shared map. A new handle has an empty map of its own, Map(nullptr) has none.
template <class K, class V> class Map {
  public:
    Map() : body(Ref<MapBody>::adopt(new MapBody(keysOf<K>()))) {}
    Map(std::nullptr_t) {}
    Map(std::initializer_list<std::pair<K, V>> entries) : Map() {
        for (const auto& [key, value] : entries) body->set(key, value);
    }
    template <class K2, class V2> explicit Map(const Map<K2, V2>& other) : body(other.getBody()) {}
    static Map of(MapBody* body) {
        Map result(nullptr);
        result.body = body;
        return result;
    }
    MapBody* getBody() const { return body.get(); }
    bool isNull() const { return !body; }

    V get(const K& key) const { return From<V>::value(body->get(key)); } // null, 0 or false without the key
    V operator[](const K& key) const { return get(key); }
    void set(const K& key, V value) { body->set(key, std::move(value)); }
    bool exists(const K& key) const { return body->exists(key); }
    bool remove(const K& key) { return body->remove(key); }
    void clear() { body->table.clear(); }
    int size() const { return body->table.size(); }
    Array<K> keys() const { // a snapshot, in the order of insertion
        Array<K> result;
        for (int i = 0; i < body->table.end(); ++i)
            if (const Value& key = body->table.entry(i).key; !key.isNull()) result.getBody()->push(key);
        return result;
    }
    Map copy() const {
        Map result;
        for (const K& key : keys()) result.body->set(key, body->get(key));
        return result;
    }
    friend bool operator==(const Map& a, const Map& b) { return a.getBody() == b.getBody(); }

  private:
    Ref<MapBody> body;
};

template <class K, class V> Value::Value(const ::Map<K, V>& map) : Value(Kind::Map, map.getBody()) {}

template <class K, class V> struct From<Map<K, V>> {
    static Map<K, V> value(const Value& value) {
        return Map<K, V>::of(value.kind() == Value::Kind::Map ? static_cast<MapBody*>(value.rawBody()) : nullptr);
    }
};

class RecordBody final : public TableBody {}; // keys are the texts of interned names

// Named fields in their order, shared by reference; keeps every field that nobody knows. A new handle has an
// empty record of its own, Record(nullptr) has none.
class Record {
  public:
    Record() : body(Ref<RecordBody>::adopt(new RecordBody)) {}
    Record(std::nullptr_t) {}
    Record(std::initializer_list<std::pair<Name, Value>> fields) : Record() {
        for (const auto& [name, value] : fields) set(name, value);
    }
    static Record of(RecordBody* body) {
        Record result(nullptr);
        result.body = body;
        return result;
    }
    RecordBody* getBody() const { return body.get(); }
    bool isNull() const { return !body; }

    Value get(Name name) const { // null when missing
        const Value* found = body->table.find(name.text(), name.hash());
        return found ? *found : Value();
    }
    Value operator[](Name name) const { return get(name); }
    // Typed reading with a default for a missing or null field: data.get("speed", 1.0)
    template <class T> T get(Name name, T otherwise) const {
        Value found = get(name);
        return found.isNull() ? otherwise : found.to<T>();
    }
    String get(Name name, const char* otherwise) const { return get(name, String(otherwise)); }
    void set(Name name, Value value) { body->table.set(name.text(), name.hash(), std::move(value)); }
    bool has(Name name) const { return body->table.find(name.text(), name.hash()); }
    bool remove(Name name) { return body->table.remove(name.text(), name.hash()); }
    Array<String> fields() const;
    Record copy() const; // one level

    friend bool operator==(const Record& a, const Record& b) { return a.getBody() == b.getBody(); }

  private:
    Ref<RecordBody> body;
};

inline Value::Value(const ::Record& record) : Value(Kind::Record, record.getBody()) {}

template <> struct From<Record> {
    static Record value(const Value& value) {
        return Record::of(value.kind() == Value::Kind::Record ? static_cast<RecordBody*>(value.rawBody()) : nullptr);
    }
};
