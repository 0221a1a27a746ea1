#pragma once

#include <unordered_set>
#include <vector>

namespace flixel::util {

// Knows its objects of class T for as long as they exist, also those that have left every list.
template <class T> class Living {
  public:
    static std::vector<T*> all() { return {set().begin(), set().end()}; }

  protected:
    Living() { set().insert(static_cast<T*>(this)); }
    ~Living() { set().erase(static_cast<T*>(this)); }

  private:
    static std::unordered_set<T*>& set() {
        static auto& objects = *new std::unordered_set<T*>; // outlives static fields
        return objects;
    }
};

} // namespace flixel::util
