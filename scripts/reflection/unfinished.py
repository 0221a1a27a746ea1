"""Lets programs link while classes are declared that nobody has written yet: their tables are passed over.

What is missing: nm -C build/tests | grep " w " | grep -v "thunk\\|typeinfo\\|vtable\\|operator="
"""

from clang.cindex import CursorKind

from reflection.headers import CLASSES, bases, definition, is_ours, qualified, text_of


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
            if not child.get_definition() and not child.is_pure_virtual_method() and "= delete" not in text_of(child):
                yield child.mangled_name
                if child.kind == CursorKind.CONSTRUCTOR:
                    yield child.mangled_name.replace("C1E", "C2E")


def weak_symbols(cursor):
    return "".join(f'asm(".weak {symbol}");\n' for symbol in sorted(set(undefined_symbols(cursor))))
