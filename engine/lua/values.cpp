/*
 * Turns Lua values into values of the game and back, going down through tables, lists and records.
 * read() and push() each start a fresh Budget and hand it to readWithin() or pushWithin(), which
 * choose by type and are called again for the elements. Both work on the Lua stack: reading leaves
 * it as it was, pushing adds one value, or none when the result is false. Indices handed down are
 * absolute, because the stack grows while a table is walked.
 */
#include "lua/values.h"

#include "platform/log.h"
#include "runtime/reflect.h"

#include <cmath>

namespace lua {

namespace {

// Tables may contain themselves, even several times: without these bounds they would be copied without end.
constexpr int DEEPEST = 64, MOST_VALUES = 2'000'000, LONGEST = 1'000'000;

// Shared by one whole read or push. Each value is counted, but isSpent() is asked only where a
// table, list or record begins: 64 nested levels are copied, the 65th is not.
struct Budget {
    int level = 0, values = 0;
    bool isSpent() const { return level > DEEPEST || values > MOST_VALUES; }
};

Value number(double found) {
    // The range is tested before the cast, as int(found) is undefined for huge numbers and NaN.
    // 255 gives an Int; 256 and 2.5 give a Float.
    bool isSmall = found >= -1 && found <= 255 && found == int(found);
    return isSmall ? Value(int(found)) : Value(found);
}

Value unsupported(lua_State* stack, int index) {
    platform::log(std::string("A Lua ") + luaL_typename(stack, index) +
                  " has no form in the game, at position " + std::to_string(index));
    return nullptr;
}

// The highest key when all are whole numbers from 1 up, else 0.
int lengthOfList(lua_State* stack, int table) {
    double highest = 0;
    lua_pushnil(stack);
    while (lua_next(stack, table)) {
        // Only the key stays, which the next lua_next() needs. Holes are allowed: keys 1, 2 and 4
        // give 4. An empty table gives 0 and so becomes a record.
        lua_pop(stack, 1);
        double key = lua_type(stack, -1) == LUA_TNUMBER ? lua_tonumber(stack, -1) : 0;
        if (key < 1 || key > LONGEST || key != std::floor(key)) {
            lua_pop(stack, 1);
            return 0;
        }
        highest = std::max(highest, key);
    }
    return int(highest);
}

Value readWithin(lua_State* stack, int index, Budget& budget);

Value readList(lua_State* stack, int table, int length, Budget& budget) {
    Array<> list;
    list.getBody()->reserve(length);
    for (int i = 1; i <= length; ++i) {
        lua_rawgeti(stack, table, i);
        list.push(readWithin(stack, lua_gettop(stack), budget));
        lua_pop(stack, 1);
    }
    return list;
}

Value readRecord(lua_State* stack, int table, Budget& budget) {
    Record record;
    lua_pushnil(stack);
    while (lua_next(stack, table)) {
        int key = lua_gettop(stack) - 1;
        // Number keys become text; a key of another type, such as a boolean, drops its field
        // without a log line.
        if (String name = textAt(stack, key); !name.isNull())
            record.set(name, readWithin(stack, key + 1, budget));
        lua_pop(stack, 1);
    }
    return record;
}

Value readTable(lua_State* stack, int table, Budget& budget) {
    ++budget.level;
    Value result;
    if (!budget.isSpent()) {
        int length = lengthOfList(stack, table);
        result = length ? readList(stack, table, length, budget) : readRecord(stack, table, budget);
    }
    --budget.level;
    return result;
}

Value readWithin(lua_State* stack, int index, Budget& budget) {
    ++budget.values;
    switch (lua_type(stack, index)) {
    case LUA_TNONE:
    case LUA_TNIL: return nullptr;
    case LUA_TBOOLEAN: return bool(lua_toboolean(stack, index));
    case LUA_TNUMBER: return number(lua_tonumber(stack, index));
    case LUA_TSTRING: return textAt(stack, index);
    case LUA_TTABLE: return readTable(stack, index, budget);
    default: return unsupported(stack, index);
    }
}

bool pushWithin(lua_State* stack, const Value& value, Budget& budget);

void pushList(lua_State* stack, const Array<>& list, Budget& budget) {
    lua_createtable(stack, list.length, 0);
    for (int i = 0; i < list.length; ++i)
        if (pushWithin(stack, list[i], budget)) lua_rawseti(stack, -2, i + 1);
}

void pushRecord(lua_State* stack, const Record& record, Budget& budget) {
    const Table& fields = record.getBody()->table;
    lua_createtable(stack, 0, fields.size());
    for (int i = 0; i < fields.end(); ++i) {
        if (fields.entry(i).key.isNull()) continue;
        // The key has to lie below the value for lua_rawset(). When the value has no form, the key
        // is popped again, so that the table is back on top.
        pushWithin(stack, fields.entry(i).key, budget);
        if (pushWithin(stack, fields.entry(i).value, budget)) lua_rawset(stack, -3);
        else lua_pop(stack, 1);
    }
}

bool refuse(const Value& value) {
    const Class* type = value.isObject() ? classOf(value.rawObject()) : nullptr;
    platform::log("No form in Lua for " + value.text().std() + (type ? ", a " + type->name.std() : ""));
    return false;
}

bool pushWithin(lua_State* stack, const Value& value, Budget& budget) {
    ++budget.values;
    switch (value.kind()) {
    case Value::Kind::Null: lua_pushnil(stack); return true;
    case Value::Kind::Bool: lua_pushboolean(stack, value.rawBool()); return true;
    case Value::Kind::Int: lua_pushinteger(stack, value.rawInt()); return true;
    case Value::Kind::Float: lua_pushnumber(stack, value.rawFloat()); return true;
    case Value::Kind::String: {
        std::string_view text = static_cast<TextBody*>(value.rawBody())->view();
        lua_pushlstring(stack, text.data(), text.size());
        return true;
    }
    case Value::Kind::Array:
    case Value::Kind::Record: {
        ++budget.level;
        // nil takes the place of what exceeds the bounds. The result is still true, because
        // something was pushed and the caller has to take it off.
        if (budget.isSpent()) lua_pushnil(stack);
        else if (value.kind() == Value::Kind::Array) pushList(stack, value.to<Array<>>(), budget);
        else pushRecord(stack, value.to<Record>(), budget);
        --budget.level;
        return true;
    }
    default: return refuse(value);
    }
}

} // namespace

Value read(lua_State* stack, int index) {
    Budget budget;
    // With 5 values on the stack, -1 becomes 5. LUA_REGISTRYINDEX and what lies below it aren't
    // counted from the top and stay as they are.
    return readWithin(stack, index < 0 && index > LUA_REGISTRYINDEX ? lua_gettop(stack) + index + 1 : index,
                      budget);
}

bool push(lua_State* stack, const Value& value) {
    Budget budget;
    return pushWithin(stack, value, budget);
}

String textAt(lua_State* stack, int index) {
    // lua_tolstring() would turn the number itself into a string on the stack, and a key changed
    // that way confuses lua_next() in readRecord().
    if (lua_type(stack, index) == LUA_TNUMBER) return Value(lua_tonumber(stack, index)).text();
    if (lua_type(stack, index) != LUA_TSTRING) return nullptr;
    size_t length;
    const char* text = lua_tolstring(stack, index, &length);
    return std::string_view(text, length);
}

} // namespace lua
