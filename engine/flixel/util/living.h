#pragma once

#include <unordered_set>
#include <vector>

namespace flixel::util {

// Knows its objects of class T for as long as they exist, also those that have left every list.
template <class T> class Living {
  public:
    static std::vector<T*> all() {
        std::vector<T*> found;
        for (Living* each : set()) found.push_back(static_cast<T*>(each));
        return found;
    }

  protected:
    Living() { set().insert(this); }
    ~Living() { set().erase(this); }

  private:
    static std::unordered_set<Living*>& set() {
        static auto& objects = *new std::unordered_set<Living*>; // outlives static fields
        return objects;
    }
};

} // namespace flixel::util
