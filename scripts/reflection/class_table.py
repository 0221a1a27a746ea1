"""The table of one class: a row for each member, and the functions that the rows point to."""

import sys

from clang.cindex import AccessSpecifier, CursorKind, TypeKind

from reflection.dynamic_types import Refused
from reflection.headers import (
    annotations, bases, class_name, constructors_of, is_object, namespace_of, place, qualified, script_name, source, text_of,
    value_spelling,
)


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
        for member in public:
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
            self.add_constructor()

    def attempt(self, add, member, name):
        try:
            add(member, name)
        except Refused as reason:
            self.left_out.append(f"{place(member)}: {self.name}.{name}: {reason}")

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
        self.row(name, "Constant" if field.type.is_const_qualified() else "Field", hasPlace="true",
                 distance=f"offsetof({self.cpp_name}, {field.spelling})", type=self.ops(field.type),
                 **self.steadiness(field))

    @staticmethod
    def steadiness(variable):
        return {"isNeverNull": "true"} if "never null" in annotations(variable) else {}

    def add_static(self, variable, name):
        type = self.referred(variable.type)
        is_constant = type.is_const_qualified() or type.get_canonical().kind == TypeKind.CONSTANTARRAY
        (self.types.check_readable if is_constant else self.types.check)(type)
        is_static = "false" if "shared field" in annotations(variable) else "true"
        self.row(name, "Constant" if is_constant else "Field", isStatic=is_static, hasPlace="true",
                 address=f"(void*)&{self.cpp_name}::{variable.spelling}", type=self.ops(type),
                 **self.steadiness(variable))

    @staticmethod
    def referred(type):
        """A static reference stands for what it refers to."""
        type = type.get_canonical()
        return type.get_pointee() if type.kind == TypeKind.LVALUEREFERENCE else type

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
                if field.kind in (CursorKind.FIELD_DECL, CursorKind.VAR_DECL) and field.spelling == member.spelling + "_":
                    if self.referred(field.type).spelling != member.type.get_canonical().spelling:
                        return {}
                    if field.kind == CursorKind.VAR_DECL:
                        return {"hasPlace": "true", "address": f"(void*)&{self.cpp_name}::{field.spelling}"}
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

    def add_constructor(self):
        declared = constructors_of(self.cursor)
        constructors = [c for c in declared if c.access_specifier == AccessSpecifier.PUBLIC and script_name(c)
                        and "= delete" not in text_of(c)]
        if len(constructors) > 1:
            sys.exit(f"{place(constructors[1])}: error: {self.name} has another public constructor at line "
                     f"{constructors[0].location.line}: make all but one HIDDEN")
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
