#!/usr/bin/python3
"""Writes the tables through which scripts reach all public members of the engine's and the game's classes.

    reflect.py --into FOLDER [--left-out] HEADER… -- COMPILER-FLAGS…

One file of tables for each folder of headers, called after it: "engine/flixel/math" becomes
"engine_flixel_math.cpp". Files whose text stays the same are not touched. engine/runtime/reflect.h tells what the
tables hold. Needs Debian's own Python, which has clang's.
"""

import os
import sys
from collections import defaultdict
from functools import lru_cache

from clang.cindex import AccessSpecifier, CursorKind, Diagnostic, Index, TypeKind, conf

CLASSES = (CursorKind.CLASS_DECL, CursorKind.STRUCT_DECL)
# Handles that are dynamic values by themselves, and templates that are when their parameters are.
VALUES = {"Value", "String", "Record", "Function"}
TEMPLATES = {"Ref", "Array", "Map"}
NUMBERS = {TypeKind.BOOL, TypeKind.INT, TypeKind.UINT, TypeKind.LONG, TypeKind.FLOAT, TypeKind.DOUBLE}


class Refused(Exception):
    pass


def value_spelling(type):
    """Without the const of the place; a pointer keeps that of what it points to."""
    return type.spelling.removesuffix("const") if type.kind == TypeKind.POINTER else type.spelling.removeprefix("const ")


def place(cursor):
    return f"{cursor.location.file}:{cursor.location.line}"


def is_ours(cursor):
    return cursor.location.file and os.path.abspath(cursor.location.file.name).startswith(os.getcwd() + "/")


@lru_cache(None)
def source(path):
    with open(path, "rb") as file:
        return file.read()


def text_of(cursor):
    extent = cursor.extent
    return source(extent.start.file.name)[extent.start.offset : extent.end.offset].decode()


def annotations(cursor):
    return [c.spelling for c in cursor.get_children() if c.kind == CursorKind.ANNOTATE_ATTR]


def script_name(cursor):
    """The name in scripts; None when hidden."""
    notes = annotations(cursor)
    if "hidden" in notes:
        return None
    return next((note[5:] for note in notes if note.startswith("name:")), cursor.spelling)


def qualified(cursor, separator="::"):
    names = []
    while cursor and cursor.kind != CursorKind.TRANSLATION_UNIT:
        names.insert(0, cursor.spelling)
        cursor = cursor.semantic_parent
    return separator.join(names)


def namespace_of(cursor):
    while cursor and cursor.kind not in (CursorKind.NAMESPACE, CursorKind.TRANSLATION_UNIT):
        cursor = cursor.semantic_parent
    return cursor


def definition(cursor):
    """Of a class, or of the template that it is an instance of."""
    template = conf.lib.clang_getSpecializedCursorTemplate(cursor)
    return (template or cursor).get_definition()


@lru_cache(None)
def base_of(class_id):
    cursor = known_classes[class_id]
    for child in cursor.get_children():
        if child.kind == CursorKind.CXX_BASE_SPECIFIER:
            return definition(child.type.get_canonical().get_declaration())
    return None


known_classes = {}


def bases(cursor):
    """The class and its bases, first ones only: scripts see a single line of them."""
    while cursor:
        yield cursor
        known_classes[cursor.hash] = cursor
        cursor = base_of(cursor.hash)


def is_object(cursor):
    return any(base.spelling == "Object" for base in bases(definition(cursor)))


class Types:
    """Which C++ types have a dynamic form, and which headers they need."""

    def __init__(self):
        self.headers = set()

    def need(self, declaration):
        found = definition(declaration)
        if not found:
            raise Refused(f"{declaration.spelling} is declared, but nowhere defined")
        if is_ours(found):
            self.headers.add(found.location.file.name)
        return found

    def check_readable(self, type):
        """What C++ gives to scripts may also be a plain text."""
        if value_spelling(type.get_canonical()) != "const char *":
            self.check(type)

    def check(self, type):
        """Raises Refused when scripts can't have such a value."""
        type = type.get_canonical()
        if type.kind in NUMBERS:
            return
        declaration = type.get_declaration()
        name = declaration.spelling
        if type.kind == TypeKind.ENUM:
            self.need(declaration)
        elif type.kind == TypeKind.POINTER:
            target = type.get_pointee()
            if qualified(target.get_declaration()) in ("Class", "Enum"):
                return
            if target.kind != TypeKind.RECORD or not is_object(self.need(target.get_declaration())):
                raise Refused(f"no dynamic form of {type.spelling}")
        elif type.kind == TypeKind.RECORD and qualified(declaration) in VALUES:
            return
        elif type.kind == TypeKind.RECORD and qualified(declaration) in TEMPLATES:
            for i in range(type.get_num_template_arguments()):
                argument = type.get_template_argument_type(i)
                if name == "Ref":
                    self.need(argument.get_declaration())
                else:
                    self.check(argument)
        elif type.kind == TypeKind.RECORD and self.converts(self.need(declaration)):
            return
        else:
            raise Refused(f"no dynamic form of {type.spelling}")

    @staticmethod
    def converts(cursor):
        return any(
            c.kind == CursorKind.CONVERSION_FUNCTION and c.result_type.get_canonical().spelling == "Value"
            for c in cursor.get_children()
        )

    def is_part(self, type):
        """An object that is a member by value."""
        declaration = type.get_canonical().get_declaration()
        return type.get_canonical().kind == TypeKind.RECORD and definition(declaration) and is_object(self.need(declaration))

    def argument(self, parameter, index):
        """The expression that turns a dynamic value into an argument."""
        type = parameter.type.get_canonical()
        is_reference = type.kind in (TypeKind.LVALUEREFERENCE, TypeKind.RVALUEREFERENCE)
        target = type.get_pointee() if is_reference else type
        spelling = value_spelling(target)
        if is_reference and target.kind == TypeKind.RECORD and self.is_part(target):
            return f"*a.get<Ref<{spelling}>>({index})"
        self.check(target)
        value = f"a.get<{spelling}>({index})"
        _, has_default, default = text_of(parameter).partition("=")
        if has_default:
            value = f"a.has({index}) ? {value} : ::tables::as<{spelling}>({default.strip()})"
        if type.kind == TypeKind.LVALUEREFERENCE and not target.is_const_qualified():
            return f"::tables::changeable<{spelling}>({value})"
        return value

    def arguments(self, function):
        return ", ".join(self.argument(parameter, i) for i, parameter in enumerate(function.get_arguments()))

    def returning(self, type, call):
        type = type.get_canonical()
        if type.kind == TypeKind.VOID:
            return f"{call}; return {{}};"
        if type.kind == TypeKind.LVALUEREFERENCE:
            type = type.get_pointee()
            if self.is_part(type):
                return f"return &{call};"
        self.check_readable(type)
        return f"return {call};"


class ClassTable:
    """The rows and functions of one class."""

    def __init__(self, cursor, types, left_out):
        self.cursor = cursor
        self.types = types
        self.left_out = left_out
        self.rows = []
        self.functions = []
        self.create = "nullptr"
        self.aliases = [note[6:] for note in annotations(cursor) if note.startswith("alias:")]
        self.cpp_name = qualified(cursor)
        self.name = class_name(cursor)
        self.named = {}
        self.build()

    def build(self):
        public = [c for c in self.cursor.get_children() if c.access_specifier == AccessSpecifier.PUBLIC]
        constructors = []
        for member in public:
            if member.kind == CursorKind.CONSTRUCTOR:
                if script_name(member) and not self.is_copying(member) and "= delete" not in text_of(member):
                    constructors.append(member)
                continue
            add = {
                CursorKind.FIELD_DECL: self.add_field,
                CursorKind.VAR_DECL: self.add_static,
                CursorKind.UNEXPOSED_DECL: self.add_property,
                CursorKind.CXX_METHOD: self.add_method,
            }.get(member.kind)
            name = script_name(member) if add and member.spelling else None
            if name and not name.startswith("operator"):
                self.attempt(add, member, name)
        self.add_static_properties(public)
        if is_object(self.cursor) and not self.cursor.is_abstract_record():
            self.add_constructor(constructors)

    def attempt(self, add, member, name):
        try:
            add(member, name)
        except Refused as reason:
            self.left_out.append(f"{place(member)}: {self.name}.{name}: {reason}")

    @staticmethod
    def is_copying(constructor):
        return constructor.is_copy_constructor() or constructor.is_move_constructor()

    def row(self, name, kind, **values):
        fields = "".join(f", .{key} = {value}" for key, value in values.items())
        self.rows.append(f'{{.text = "{name}", .kind = Member::Kind::{kind}{fields}}}')

    def function(self, parameters, body, result="::Value"):
        name = f"f{len(self.functions)}"
        self.functions.append(f"    static {result} {name}({parameters}) {{ {body} }}")
        return f"Table::{name}"

    def ops(self, type):
        return f"&tables::typeOps<{value_spelling(type.get_canonical())}>"

    def add_field(self, field, name):
        if field.is_bitfield():
            raise Refused("a bit field has no address")
        if not self.types.is_part(field.type):
            self.types.check(field.type)
        is_constant = field.type.is_const_qualified() or self.types.is_part(field.type)
        self.row(name, "Constant" if is_constant else "Field", hasPlace="true",
                 distance=f"offsetof({self.cpp_name}, {field.spelling})", type=self.ops(field.type))

    def add_static(self, variable, name):
        is_constant = variable.type.is_const_qualified()
        (self.types.check_readable if is_constant else self.types.check)(variable.type)
        self.row(name, "Constant" if is_constant else "Field", isStatic="true", hasPlace="true",
                 address=f"(void*)&{self.cpp_name}::{variable.spelling}", type=self.ops(variable.type))

    def add_property(self, member, name):
        text = source(member.extent.start.file.name)[member.extent.start.offset :]
        if b"PROPERTY" not in text[:100]:
            return
        self.types.check(member.type)
        value = f"self(s)->{member.spelling}"
        accessors = {"get": self.function("::Counted* s", f"return {value};")}
        if not text.startswith(b"READ_PROPERTY"):
            accessors["set"] = self.setter(self.setter_method(member.spelling), f"self(s)->set_{member.spelling}")
        storage = self.storage(member)
        self.row(name, "Property", **storage, type=self.ops(member.type), **accessors)

    def storage(self, member):
        for base in bases(self.cursor):
            for field in base.get_children():
                if field.kind == CursorKind.FIELD_DECL and field.spelling == member.spelling + "_":
                    if field.type.get_canonical().spelling != member.type.get_canonical().spelling:
                        return {}
                    return {"hasPlace": "true", "distance": f"offsetof({self.cpp_name}, {field.spelling})"}
        return {}

    def setter_method(self, name):
        for base in bases(self.cursor):
            for method in base.get_children():
                if method.kind == CursorKind.CXX_METHOD and method.spelling == "set_" + name:
                    return method
        raise Refused(f"there is no set_{name}")

    def setter(self, method, call):
        type = next(method.get_arguments()).type.get_canonical()
        type = type.get_pointee() if type.kind == TypeKind.LVALUEREFERENCE else type
        body = self.types.returning(method.result_type, f"{call}(::From<{value_spelling(type)}>::value(v))")
        return self.function("::Counted* s, const ::Value& v", body.replace("return {}", "return v"))

    def add_static_properties(self, public):
        """Static get_x() and set_x() make a static property x."""
        methods = {m.spelling: m for m in public if m.kind == CursorKind.CXX_METHOD and m.is_static_method()}
        for name, getter in methods.items():
            if not name.startswith("get_") or not script_name(getter):
                continue
            self.attempt(lambda g, n: self.add_static_property(g, methods.get("set_" + n), n), getter, name[4:])

    def add_static_property(self, getter, setter, name):
        self.types.check(getter.result_type)
        accessors = {"get": self.function("::Counted* s", f"return {self.cpp_name}::{getter.spelling}();")}
        if setter:
            accessors["set"] = self.setter(setter, f"{self.cpp_name}::{setter.spelling}")
        self.row(name, "Property", isStatic="true", type=self.ops(getter.result_type), **accessors)

    def add_method(self, method, name):
        key = (name, method.is_static_method())
        if key in self.named:
            sys.exit(f"{place(method)}: error: {self.name}.{name} has another public form at line "
                     f"{self.named[key]}: make all but one HIDDEN or give it a SCRIPT_NAME")
        self.named[key] = method.location.line
        if self.is_known_override(method):
            return
        call = f"{self.cpp_name}::" if method.is_static_method() else "self(s)->"
        call += f"{method.spelling}({self.types.arguments(method)})"
        body = self.types.returning(method.result_type, call)
        function = self.function("::Counted* s, const ::Value* v, int n", f"::tables::Arguments a{{v, n}}; {body}")
        self.row(name, "Method", isStatic="true" if method.is_static_method() else "false", call=function)

    def is_known_override(self, method):
        """The row of the base class calls it just as well, unless it has defaults of its own."""
        if not any(c.kind == CursorKind.CXX_OVERRIDE_ATTR for c in method.get_children()):
            return False
        if any("=" in text_of(parameter) for parameter in method.get_arguments()):
            return False
        return any(
            m.kind == CursorKind.CXX_METHOD and m.spelling == method.spelling
            and m.access_specifier == AccessSpecifier.PUBLIC and script_name(m)
            for base in list(bases(self.cursor))[1:]
            for m in base.get_children()
        )

    def add_constructor(self, constructors):
        if len(constructors) > 1:
            sys.exit(f"{place(constructors[1])}: error: {self.name} has another public constructor at line "
                     f"{constructors[0].location.line}: make all but one HIDDEN")
        declared = [c for c in self.cursor.get_children() if c.kind == CursorKind.CONSTRUCTOR and not self.is_copying(c)]
        if declared and not constructors:
            return
        try:
            arguments = self.types.arguments(constructors[0]) if constructors else ""
        except Refused as reason:
            self.left_out.append(f"{place(constructors[0])}: constructor of {self.name}: {reason}")
            return
        self.create = self.function("const ::Value* v, int n",
                                    f"::tables::Arguments a{{v, n}}; return ::make<{self.cpp_name}>({arguments});", "::Ref<::Object>")

    def text(self, index):
        """A struct below the class, so that declared defaults mean what they mean there."""
        namespace = qualified(namespace_of(self.cursor))
        is_final = any(c.kind == CursorKind.CXX_FINAL_ATTR for c in self.cursor.get_children())
        functions = "\n".join(self.functions)
        table = f"Table{index}"
        self.rows = [row.replace("Table::", f"{namespace}::{table}::") for row in self.rows]
        self.create = self.create.replace("Table::", f"{namespace}::{table}::")
        rows = "".join(f"    {row},\n" for row in self.rows)
        own = f"    static {self.cpp_name}* self(::Counted* s) {{ return static_cast<{self.cpp_name}*>(static_cast<::Object*>(s)); }}\n"
        return (
            (f"namespace {namespace} {{\n" if namespace else "")
            + "namespace {\n"
            + f"struct {table}{'' if is_final else ' : ' + self.cpp_name} {{\n{own if is_object(self.cursor) else ''}{functions}\n}};\n"
            + "}\n"
            + ("}\n" if namespace else "")
            + f"static Member members{index}[] = {{\n{rows}    {{}},\n}};\n"
        )


def class_name(cursor):
    """The full name in scripts: namespaces are packages."""
    own = script_name(cursor)
    package = qualified(cursor.semantic_parent, ".")
    return own if "." in own or not package else f"{package}.{own}"


def is_class_for_scripts(cursor):
    """Objects, and classes that have only statics."""
    if not cursor.is_definition() or not cursor.spelling or "<" in cursor.displayname or not script_name(cursor):
        return False
    if is_object(cursor):
        return True
    kinds = [c for c in cursor.get_children() if c.access_specifier == AccessSpecifier.PUBLIC]
    has_statics = any(c.kind == CursorKind.VAR_DECL or (c.kind == CursorKind.CXX_METHOD and c.is_static_method()) for c in kinds)
    return has_statics and all(
        c.kind not in (CursorKind.FIELD_DECL, CursorKind.CONSTRUCTOR, CursorKind.CXX_BASE_SPECIFIER)
        and (c.kind != CursorKind.CXX_METHOD or c.is_static_method())
        for c in cursor.get_children()
    )


def is_enum_for_scripts(cursor):
    values = [c.enum_value for c in cursor.get_children() if c.kind == CursorKind.ENUM_CONSTANT_DECL]
    return cursor.is_definition() and cursor.spelling and script_name(cursor) and values == list(range(len(values)))


def declarations(cursor, headers):
    """All classes and enums of the given headers, nested public ones too."""
    for child in cursor.get_children():
        if cursor.kind == CursorKind.TRANSLATION_UNIT:
            if not child.location.file or os.path.abspath(child.location.file.name) not in headers:
                continue
        if child.kind == CursorKind.NAMESPACE:
            if child.spelling and child.spelling != "detail":
                yield from declarations(child, headers)
        elif child.access_specifier not in (AccessSpecifier.PRIVATE, AccessSpecifier.PROTECTED):
            if child.kind in CLASSES:
                if is_class_for_scripts(child):
                    yield child
                yield from declarations(child, headers)
            elif child.kind == CursorKind.ENUM_DECL and is_enum_for_scripts(child):
                yield child


def undefined_thunks(cursor):
    """Entry points of methods that come from a second base; the distance in their names is anybody's guess."""
    seconds = {
        method.spelling
        for base in bases(cursor)
        for second in [c for c in base.get_children() if c.kind == CursorKind.CXX_BASE_SPECIFIER][1:]
        for method in definition(second.type.get_canonical().get_declaration()).get_children()
    }
    for method in cursor.get_children():
        if method.kind == CursorKind.CXX_METHOD and method.spelling in seconds and not method.is_definition():
            yield from (method.mangled_name.replace("_Z", f"_ZThn{distance}_", 1) for distance in range(8, 4096, 8))


def undefined_symbols(cursor):
    """What the headers of this project declare without a body."""
    for child in cursor.get_children():
        if cursor.kind == CursorKind.TRANSLATION_UNIT:
            if not is_ours(child):
                continue
        if child.kind == CursorKind.NAMESPACE or child.kind in CLASSES:
            if child.kind in CLASSES and child.is_definition():
                name = "".join(f"{len(part)}{part}" for part in qualified(child).split("::"))
                name = f"N{name}E" if "::" in qualified(child) else name
                yield from (f"_ZTI{name}", f"_ZTV{name}")
                yield from undefined_thunks(child)
            yield from undefined_symbols(child)
        elif child.kind in (CursorKind.CXX_METHOD, CursorKind.CONSTRUCTOR, CursorKind.DESTRUCTOR, CursorKind.VAR_DECL,
                            CursorKind.FUNCTION_DECL):
            if not child.is_definition():
                yield child.mangled_name
                if child.kind == CursorKind.CONSTRUCTOR:
                    yield child.mangled_name.replace("C1E", "C2E")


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
    # While classes are declared that nobody has written yet: programs link, and their tables are passed over.
    weak = "".join(f'asm(".weak {symbol}");\n' for symbol in sorted(set(undefined_symbols(unit.cursor)))) if "--unfinished" in arguments else ""
    for folder, cursors in folders.items():
        text = folder_text(cursors, left_out) + weak
        if into:
            os.makedirs(into, exist_ok=True)
            write_if_changed(os.path.join(into, folder.replace("/", "_") + ".cpp"), text)
    if show_left_out:
        print("\n".join(left_out))


if __name__ == "__main__":
    main()
