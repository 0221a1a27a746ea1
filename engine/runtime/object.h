#pragma once

#include "runtime/room.h"

#include <cstdint>
#include <type_traits>
#include <utility>

// Everything that can be shared is counted: texts, lists, maps, functions and all engine and game objects.
// The game thread owns all of it, so the counts need no locks.

// Declares `name` as a property: reading it calls get_name(), writing it calls set_name(value).
// C++ code and scripts use it like a field.
#define PROPERTY(type, name) __declspec(property(get = get_##name, put = set_##name)) type name
#define READ_PROPERTY(type, name) __declspec(property(get = get_##name)) type name

// A public member that scripts can't reach.
#define HIDDEN [[clang::annotate("hidden")]]
// The name under which scripts know a member or class, where C++ needs another one.
#define SCRIPT_NAME(text) [[clang::annotate("name:" text)]]
// A static that scripts know as a field of every object: for what only one object at a time has and others share.
#define SHARED_FIELD [[clang::annotate("shared field")]]
// A field that the game can't do without: from scripts it takes other objects, but never becomes null.
#define NEVER_NULL [[clang::annotate("never null")]]
// One more full name of a class: ALSO_NAMED("lime.utils.Assets").
#define ALSO_NAMED(text) [[clang::annotate("alias:" text)]]

template <class T> class Ref;

class Counted {
  public:
    // An embedded part (a point inside a sprite) has no life of its own: holding it holds its owner.
    HIDDEN void retain() const { ++root()->references; }
    HIDDEN void release() const {
        const Counted* whole = root();
        if (--whole->references == 0) const_cast<Counted*>(whole)->unused();
    }
    HIDDEN int referenceCount() const { return int(root()->references); }

    HIDDEN static void* operator new(size_t size) {
        Room::take(size);
        return ::operator new(size);
    }
    HIDDEN static void* operator new(size_t, void* place) { return place; }
    HIDDEN static void operator delete(void* place, size_t size) {
        Room::give(size);
        ::operator delete(place);
    }

  protected:
    Counted() = default;
    Counted(const Counted&) {}
    Counted& operator=(const Counted&) { return *this; }
    virtual ~Counted() = default;

    // The last reference has gone.
    virtual void unused();
    void embedIn(const Counted* owner) {
        distanceToOwner = uint32_t(reinterpret_cast<const char*>(this) - reinterpret_cast<const char*>(owner));
    }

  private:
    const Counted* root() const {
        return reinterpret_cast<const Counted*>(reinterpret_cast<const char*>(this) - distanceToOwner);
    }

    mutable uint32_t references = 1; // of whoever made it, see make()
    uint32_t distanceToOwner = 0;
};

// Base of every class that scripts know. An object without references stays readable until the end of the
// frame, so that code which is running inside it, or which holds a plain pointer, goes on safely.
class HIDDEN Object : public Counted {
  public:
    HIDDEN static int living;       // objects that exist now; shows what a screen leaves behind
    HIDDEN static void freeUnused(); // called by the game loop between frames

  protected:
    Object() { ++living; }
    Object(const Object& other) : Counted(other) { ++living; }
    Object& operator=(const Object&) = default;
    ~Object() override { --living; }
    void unused() override;

    // For constructors that hand out `this`, to a script or a list, before they are done. No error may leave them:
    // others would hold freed memory. This keeps it, and make() raises it once the object is whole.
    template <class F> void build(F body) {
        if (unfinished == this) return; // the base class has failed already
        try {
            body();
        } catch (...) {
            noteFailure();
        }
    }

  private:
    template <class T, class... Arguments> friend Ref<T> make(Arguments&&... arguments);
    void noteFailure();
    static void raiseFailure(Object* made);
    static Object* unfinished; // its constructor has failed
    bool waitsForEnd = false;
};

[[noreturn]] void throwNullReference();

// A counted reference. Using a null one raises the catchable error "Null Object Reference".
template <class T> class Ref {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object) { hold(); }
    Ref(const Ref& other) : object(other.object) { hold(); }
    Ref(Ref&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : object(other.get()) {
        hold();
    }
    ~Ref() { drop(); }

    Ref& operator=(Ref other) noexcept {
        std::swap(object, other.object);
        return *this;
    }

    // Takes over the reference that a new object is born with.
    static Ref adopt(T* object) {
        Ref result;
        result.object = object;
        return result;
    }

    // Gives the reference away, the opposite of adopt().
    T* detach() { return std::exchange(object, nullptr); }

    T* operator->() const {
        if (!object) [[unlikely]]
            throwNullReference();
        return object;
    }
    T& operator*() const { return *operator->(); }
    T* get() const { return object; }
    explicit operator bool() const { return object != nullptr; }

    template <class U> bool operator==(const Ref<U>& other) const { return object == other.get(); }
    template <class U> bool operator==(U* other) const { return object == other; }
    bool operator==(std::nullptr_t) const { return object == nullptr; }

  private:
    void hold() {
        if (object) object->retain();
    }
    void drop() {
        if (object) object->release();
    }
    T* object = nullptr;
};

// The only way to create a counted object: make<FlxSprite>(10, 20).
template <class T, class... Arguments> Ref<T> make(Arguments&&... arguments) {
    Ref<T> made = Ref<T>::adopt(new T(std::forward<Arguments>(arguments)...));
    if constexpr (std::is_base_of_v<Object, T>)
        if (Object::unfinished) [[unlikely]]
            Object::raiseFailure(made.get());
    return made;
}

template <class T, class U> Ref<T> cast(const Ref<U>& from) { return Ref<T>(dynamic_cast<T*>(from.get())); }
template <class T, class U> Ref<T> cast(U* from) { return Ref<T>(dynamic_cast<T*>(from)); }
