"""Questions to the class headers as clang has read them."""

import os
from functools import lru_cache

from clang.cindex import AccessSpecifier, CursorKind, TypeKind, conf

CLASSES = (CursorKind.CLASS_DECL, CursorKind.STRUCT_DECL)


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
    if hasattr(cursor, "specialized_template"): # newer than clang 19
        template = cursor.specialized_template
    else:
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


def constructors_of(cursor):
    """All but copying ones, and those of the base that `using Base::Base` takes over."""
    members = list(cursor.get_children())
    own = [c for c in members if c.kind == CursorKind.CONSTRUCTOR
           and not c.is_copy_constructor() and not c.is_move_constructor()]
    takes_over = any(c.kind == CursorKind.USING_DECLARATION and c.spelling == cursor.displayname for c in members)
    return own + (constructors_of(list(bases(cursor))[1]) if takes_over else [])


def is_object(cursor):
    return any(base.spelling == "Object" for base in bases(definition(cursor)))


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
