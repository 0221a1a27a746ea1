#!/usr/bin/python3
"""Writes the tables through which scripts reach all public members of the engine's and the game's classes.

    reflect.py --into FOLDER [--left-out] HEADER… -- COMPILER-FLAGS…

One file of tables for each folder of headers, called after it: "engine/flixel/math" becomes
"engine_flixel_math.cpp". Files whose text stays the same are not touched. engine/runtime/reflect.h tells what the
tables hold. Needs Debian's own Python, which has clang's.
"""

import locale
import os
import sys
from collections import defaultdict

from clang.cindex import CursorKind, Diagnostic, Index

from reflection.class_table import ClassTable
from reflection.dynamic_types import Types
from reflection.headers import CLASSES, class_name, declarations, qualified, script_name, source


def folder_text(cursors, left_out):
    types = Types()
    classes = [ClassTable(c, types, left_out) for c in cursors if c.kind in CLASSES]
    enums = [c for c in cursors if c.kind == CursorKind.ENUM_DECL]
    types.headers.update(c.location.file.name for c in cursors)
    out = ["// Written by scripts/reflect.py.", '#include "runtime/tables.h"', "#include <cstddef>"]
    out += [f'#include "{header}"' for header in sorted({os.path.abspath(h) for h in types.headers})]
    out += [table.text(i) for i, table in enumerate(classes)]
    for i, enum in enumerate(enums):
        names = [script_name(c) for c in enum.get_children() if c.kind == CursorKind.ENUM_CONSTANT_DECL]
        out.append(f"static const char* const constructors{i}[] = {{{', '.join(chr(34) + n + chr(34) for n in names)}}};")
    out.append("static const tables::ClassTable classes[] = {")
    for i, table in enumerate(classes):
        out.append(f'    {{"{table.name}", &typeid({table.cpp_name}), members{i}, {len(table.rows)}, {table.create}}},')
    out.append("    {},\n};\nstatic const tables::EnumTable enums[] = {")
    for i, enum in enumerate(enums):
        out.append(f'    {{"{class_name(enum)}", &typeid({qualified(enum)}), constructors{i}, (int)std::size(constructors{i})}},')
    out.append("    {},\n};\nstatic const tables::AliasTable aliases[] = {")
    aliases = [f'    {{"{alias}", &typeid({table.cpp_name})}},' for table in classes for alias in table.aliases]
    out += aliases + ["    {},\n};"]
    out.append("[[gnu::constructor(101)]] static void addTables() {")
    out.append(f"    tables::add(classes, {len(classes)}, enums, {len(enums)}, aliases, {len(aliases)});\n}}\n")
    return "\n".join(out)


def parse(headers, flags):
    everything = "".join(f'#include "{os.path.abspath(header)}"\n' for header in headers)
    unit = Index.create().parse("everything.cpp", args=["-xc++", *flags], unsaved_files=[("everything.cpp", everything)])
    errors = [d for d in unit.diagnostics if d.severity >= Diagnostic.Error]
    for error in errors: # going on would turn unknown types into int
        print(f"{error.location.file}:{error.location.line}: error: {error.spelling}", file=sys.stderr)
    if errors:
        sys.exit(1)
    return unit


def write_if_changed(path, text):
    if os.path.exists(path) and source(path).decode() == text:
        return
    with open(path, "w", encoding="utf-8") as file:
        file.write(text)


def main():
    locale.setlocale(locale.LC_CTYPE, "C.UTF-8") # in Turkish clang knows no "I", and fails
    split = sys.argv.index("--")
    arguments, flags = sys.argv[1:split], sys.argv[split + 1 :]
    show_left_out = "--left-out" in arguments
    into = arguments[arguments.index("--into") + 1] if "--into" in arguments else None
    headers = [a for a in arguments if a.endswith(".h")]
    unit = parse(headers, flags)
    folders = defaultdict(list)
    for header in headers:
        folders[os.path.dirname(header)]
    by_path = {os.path.abspath(header): header for header in headers}
    for cursor in declarations(unit.cursor, by_path):
        folders[os.path.dirname(by_path[os.path.abspath(cursor.location.file.name)])].append(cursor)
    left_out = []
    for folder, cursors in folders.items():
        text = folder_text(cursors, left_out)
        if into:
            os.makedirs(into, exist_ok=True)
            write_if_changed(os.path.join(into, folder.replace("/", "_") + ".cpp"), text)
    if show_left_out:
        print("\n".join(left_out))


if __name__ == "__main__":
    main()
