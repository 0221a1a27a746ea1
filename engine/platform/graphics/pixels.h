#pragma once
#include <cstdint>
#include <memory>
#include <new>
#include <utility>
#include <vector>

namespace platform {

// Leaves new elements as memory comes: clearing 64 MB that a decoder
// fills anyway costs as much as a third of the decoding.
template <class T> struct UninitialisedAllocator : std::allocator<T> {
    template <class U> struct rebind { using other = UninitialisedAllocator<U>; };
    template <class U> void construct(U* place) noexcept { ::new (static_cast<void*>(place)) U; }
    template <class U, class... Args> void construct(U* place, Args&&... args) {
        ::new (static_cast<void*>(place)) U(std::forward<Args>(args)...);
    }
};

// One element a pixel, in memory red, green, blue, alpha.
using Pixels = std::vector<std::uint32_t, UninitialisedAllocator<std::uint32_t>>;

} // namespace platform
