/*
 * Walks the stack with the unwinder and keeps bare addresses in a fixed array, so making or
 * copying a trace allocates no memory here. from() drops the innermost frames before a given
 * address, and only lines() turns addresses into files and lines.
 */
#include "platform/backtrace.h"
#include "platform/source_lines.h"

#include <algorithm>
#include <unwind.h>

namespace platform {

Backtrace Backtrace::here() {
    Backtrace trace;
    auto record = [](_Unwind_Context* context, void* target) {
        Backtrace& trace = *static_cast<Backtrace*>(target);
        // A return address stands behind the call and may belong to the next line already.
        int isExact = 0;
        std::uintptr_t address = _Unwind_GetIPInfo(context, &isExact);
        // Where a signal interrupted the code, isExact is set and the address stays as it is, so
        // from() can find it.
        trace.addresses[trace.count++] = isExact ? address : address - 1;
        return trace.count < int(trace.addresses.size()) ? _URC_NO_REASON : _URC_END_OF_STACK;
    };
    _Unwind_Backtrace(record, &trace);
    return trace;
}

Backtrace Backtrace::from(std::uintptr_t address) const {
    Backtrace rest;
    const std::uintptr_t* first = std::find(addresses.begin(), addresses.begin() + count, address);
    const std::uintptr_t* last = addresses.begin() + count;
    // An address that isn't in the trace gives the whole trace, not an empty one.
    if (first == last) return *this;
    rest.count = std::copy(first, last, rest.addresses.begin()) - rest.addresses.begin();
    return rest;
}

std::vector<SourceLine> Backtrace::lines() const {
    std::vector<SourceLine> lines;
    for (int call = 0; call < count; call++) appendSourceLines(addresses[call], lines);
    return lines;
}

std::string toText(const SourceLine& line) { return line.file + " (line " + std::to_string(line.line) + ")"; }

} // namespace platform
