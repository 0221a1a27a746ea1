#include "platform/source_lines.h"

#include <cstdlib>
#include <cxxabi.h>
#include <dwarf.h>
#include <elfutils/libdwfl.h>
#include <memory>
#include <mutex>
#include <unistd.h>

namespace platform {

using Scopes = std::unique_ptr<Dwarf_Die[], void (*)(void*)>;

// The debug information of this process, opened once. Looks into the program files themselves and nowhere
// else: by default a library without such information is asked for on the net.
static Dwfl* debugInformation() {
    static const Dwfl_Callbacks callbacks = {
        .find_elf = dwfl_linux_proc_find_elf,
        .find_debuginfo = [](auto...) { return -1; },
        .section_address = nullptr,
        .debuginfo_path = nullptr,
    };
    static Dwfl* const opened = [] {
        Dwfl* information = dwfl_begin(&callbacks);
        dwfl_linux_proc_report(information, getpid());
        dwfl_report_end(information, nullptr, nullptr);
        return information;
    }();
    return opened;
}

static void append(const char* path, int line, std::string function, std::vector<SourceLine>& lines) {
    std::string_view file = path ? path : "";
    if (file.empty() || file.starts_with("/usr/")) return; // templates of the standard library
    lines.push_back({std::string(file.substr(file.rfind('/') + 1)), line, std::move(function)});
}

// "play::Judge::hit(double)"; names that are none of C++ as they are.
static std::string readable(const char* linkName) {
    int status = -1;
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(linkName, nullptr, nullptr, &status),
                                                std::free);
    return text ? text.get() : linkName;
}

static std::string nameOf(Dwarf_Die* function) {
    Dwarf_Attribute attribute;
    const char* linkName = dwarf_formstring(dwarf_attr_integrate(function, DW_AT_linkage_name, &attribute));
    const char* name = linkName ? linkName : dwarf_diename(function);
    return name ? readable(name) : "";
}

// The compiled file that holds the address. Asked one by one: clang writes no table of them.
static Dwarf_Die* unitAt(Dwfl_Module* module, Dwarf_Addr address, Dwarf_Addr& shift) {
    Dwarf_Die* unit = nullptr;
    while (module && (unit = dwfl_module_nextcu(module, unit, &shift)))
        if (dwarf_haspc(unit, address - shift) == 1) return unit;
    return nullptr;
}

// All scopes around the address, innermost first.
static std::pair<Scopes, int> scopesAt(Dwarf_Die* unit, Dwarf_Addr address) {
    Dwarf_Die *innermost = nullptr, *chain = nullptr;
    int count = dwarf_getscopes(unit, address, &innermost);
    Scopes found(innermost, std::free);
    // The first list names an inlined function where it was written, this one where it was called.
    if (count > 0) count = dwarf_getscopes_die(&found[0], &chain);
    return {Scopes(chain, std::free), std::max(count, 0)};
}

static int numberIn(Dwarf_Die* die, unsigned name) {
    Dwarf_Attribute attribute;
    Dwarf_Word value = 0;
    dwarf_formudata(dwarf_attr(die, name, &attribute), &value);
    return int(value);
}

void appendSourceLines(std::uintptr_t address, std::vector<SourceLine>& lines) {
    static std::mutex mutex;
    std::lock_guard lock(mutex);

    Dwarf_Addr shift = 0;
    Dwfl_Module* module = dwfl_addrmodule(debugInformation(), address);
    Dwarf_Die* unit = unitAt(module, address, shift);
    Dwarf_Line* source = unit ? dwarf_getsrc_die(unit, address - shift) : nullptr;
    if (!source) return;
    int line = 0;
    const char* file = dwarf_linesrc(source, nullptr, nullptr);
    dwarf_lineno(source, &line);

    Dwarf_Files* files = nullptr;
    dwarf_getsrcfiles(unit, &files, nullptr);
    auto [scopes, count] = scopesAt(unit, address - shift);
    for (int scope = 0; scope < count; scope++) {
        if (dwarf_tag(&scopes[scope]) != DW_TAG_inlined_subroutine) continue;
        append(file, line, nameOf(&scopes[scope]), lines);
        file = dwarf_filesrc(files, numberIn(&scopes[scope], DW_AT_call_file), nullptr, nullptr);
        line = numberIn(&scopes[scope], DW_AT_call_line);
    }
    // Line tables name only functions with something inlined; the symbol table has them all.
    const char* function = dwfl_module_addrname(module, address);
    append(file, line, function ? readable(function) : "", lines);
}

} // namespace platform
