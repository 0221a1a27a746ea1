/*
 * Keeps a list of objects and passes updates, drawing and script actions on to them. Removal
 * normally leaves a null slot, which add() fills again, so positions stay steady while the group
 * is in use. update() and draw() share one fast walk, eachExisting(), while the forEach methods
 * share visit(), which can go into inner groups. recycle() reuses members whose `exists` is false
 * before it makes new ones.
 */
#include "flixel/group/FlxTypedGroup.h"

#include "runtime/script_call.h"

#include <algorithm>

namespace flixel::group {

Ref<FlxBasic> FlxTypedGroup::add(Ref<FlxBasic> object) {
    if (!object || members.contains(object)) return object;
    // An object that takes a freed slot is drawn below the members after it, not on top.
    int slot = members.getBody()->indexOf(nullptr);
    if (slot >= 0) members.set(slot, object);
    else members.push(object);
    return object;
}

Ref<FlxBasic> FlxTypedGroup::insert(int position, Ref<FlxBasic> object) {
    if (!object || members.contains(object)) return object;
    // A position out of range goes to the nearer end: in a list of 3, 9 appends and -1 puts it
    // first.
    members.insert(std::clamp(position, 0, int(members.length)), object);
    return object;
}

Ref<FlxBasic> FlxTypedGroup::remove(Ref<FlxBasic> object, bool splice) {
    int index = object ? members.indexOf(object) : -1;
    if (index < 0) return object;
    if (splice) members.splice(index, 1);
    else members.set(index, nullptr);
    return object;
}

void FlxTypedGroup::clear() { members.clear(); }

static void visit(const Array<Ref<FlxBasic>>& members, const Function& action, bool recurse,
                  bool FlxBasic::*wanted) {
    const Level level; // scripts build groups: one may hold itself, or the same one many times over
    for (const Value& member : ListWalk(members)) {
        FlxBasic* object = objectAs<FlxBasic>(member);
        // A group that fails the test is skipped with everything in it, even if its members would
        // pass.
        if (!object || (wanted && !(object->*wanted))) continue;
        // The members of an inner group get the action before the group itself does.
        if (FlxTypedGroup* inner = recurse ? dynamic_cast<FlxTypedGroup*>(object) : nullptr)
            visit(inner->members, action, recurse, wanted);
        action(object);
    }
}

void FlxTypedGroup::forEach(Function action, bool recurse) { visit(members, action, recurse, nullptr); }
void FlxTypedGroup::forEachAlive(Function action, bool recurse) {
    visit(members, action, recurse, &FlxBasic::alive);
}
void FlxTypedGroup::forEachExists(Function action, bool recurse) {
    visit(members, action, recurse, &FlxBasic::exists);
}

Ref<Iterator> FlxTypedGroup::iterator() const {
    return make<Iterator>(Array<>(members.filter([](const Ref<FlxBasic>& member) { return bool(member); })));
}

void FlxTypedGroup::sort(Function compare, int order) {
    // Empty slots stay where they are: only the objects among them change places.
    Array<Ref<FlxBasic>> objects;
    for (const Ref<FlxBasic>& member : members)
        if (member) objects.push(member);
    // `order` is handed to the comparison as its first argument; nothing is reversed here.
    objects.sort(
        [&](const Ref<FlxBasic>& a, const Ref<FlxBasic>& b) { return compare(order, a, b).toInt(); });
    int next = 0;
    // With c, empty, a, b the sorted objects a, b, c give a, empty, b, c. The comparison must not
    // add or remove members, since this loop counts on finding as many objects as were collected.
    for (int i = 0; i < members.length; ++i)
        if (members[i]) members.set(i, objects[next++]);
}

Ref<FlxBasic> FlxTypedGroup::getFirstAvailable(const Class* type, bool) const {
    // Subclasses of `type` fit too, and without a type any member that doesn't exist will do.
    for (const Ref<FlxBasic>& member : members)
        if (member && !member->exists && (!type || isSubclass(classOf(member.get()), type))) return member;
    return nullptr;
}

Ref<FlxBasic> FlxTypedGroup::recycle(const Class* type, Function factory, bool, bool revive) {
    if (Ref<FlxBasic> found = getFirstAvailable(type)) {
        // Without `revive` the object still doesn't exist, so the next call can give the same one
        // again.
        if (revive) found->revive();
        return found;
    }
    if (factory) return add(factory().to<Ref<FlxBasic>>());
    // The factory goes before the class; with neither, and no member to reuse, the result is null.
    return type && type->create ? add(cast<FlxBasic>(type->create(nullptr, 0))) : nullptr;
}

Ref<FlxBasic> FlxTypedGroup::getFirstAlive() const {
    for (const Ref<FlxBasic>& member : members)
        if (member && member->exists && member->alive) return member;
    return nullptr;
}

int FlxTypedGroup::countLiving() const {
    int living = 0;
    for (const Ref<FlxBasic>& member : members) living += member && member->exists && member->alive;
    return living;
}

// Calls the action with every member that exists, and fetches the coming ones from memory meanwhile.
template <class F> static void eachExisting(const Array<Ref<FlxBasic>>& members, F action) {
    constexpr int ahead = 12;
    const Level level;
    ListWalk walk(members);
    const void* knownKind = nullptr; // neighbours are mostly of one class
    for (const Value* member = walk.begin(); member != walk.end(); ++member) {
        // The bound keeps the look-ahead from reading past the end of the list.
        if (member + ahead < walk.end()) __builtin_prefetch(member[ahead].rawBody());
        if (!member->isObject()) continue;
        // Reads the first word of the object, its table of virtual functions, as a cheap mark of
        // its class. Equal marks spare the full type check.
        const void* kind = *reinterpret_cast<const void* const*>(member->rawObject());
        if (kind != knownKind) {
            if (!objectAs<FlxBasic>(*member)) continue;
            // Set only after the check has succeeded, which is what makes the static_cast below
            // valid for later members with the same mark.
            knownKind = kind;
        }
        FlxBasic* object = static_cast<FlxBasic*>(member->rawObject());
        // Read when the member's turn comes, so one that an earlier member has just killed off is
        // skipped.
        if (object->exists) action(*object);
    }
}

void FlxTypedGroup::update(double elapsed) {
    eachExisting(members, [elapsed](FlxBasic& object) {
        if (object.active) object.update(elapsed);
    });
}

void FlxTypedGroup::draw() {
    // Has to live until the loop is over, as the members draw within it.
    DrawingOn narrowed(cameras_);
    eachExisting(members, [](FlxBasic& object) {
        if (object.visible) object.draw();
    });
}

void FlxTypedGroup::destroy() {
    const Level level;
    // Goes to every member, also those that don't exist, and not through eachExisting().
    for (const Value& member : ListWalk(members))
        if (FlxBasic* object = objectAs<FlxBasic>(member)) object->destroy();
    if (!members.isNull()) members.clear(); // a script may have put null there
    FlxBasic::destroy();
}

} // namespace flixel::group
