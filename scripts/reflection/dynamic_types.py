"""The dynamic forms of C++ types."""

from clang.cindex import CursorKind, TypeKind

from reflection.headers import bases, definition, is_object, is_ours, qualified, text_of, value_spelling

# Handles that are dynamic values by themselves, and templates that are when their parameters are.
VALUES = {"Value", "String", "Record", "Function"}
TEMPLATES = {"Ref", "Array", "Map"}
NUMBERS = {TypeKind.BOOL, TypeKind.INT, TypeKind.UINT, TypeKind.LONG, TypeKind.FLOAT, TypeKind.DOUBLE}


class Refused(Exception):
    pass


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
        type = type.get_canonical()
        is_text = value_spelling(type) == "const char *" or type.spelling.startswith("const char[")
        if not is_text:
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
        elif type.kind == TypeKind.RECORD and (self.converts(self.need(declaration)) or self.has_fields(declaration)):
            return
        else:
            raise Refused(f"no dynamic form of {type.spelling}")

    @staticmethod
    def converts(cursor):
        return any(
            c.kind == CursorKind.CONVERSION_FUNCTION and c.result_type.get_canonical().spelling == "Value"
            for c in cursor.get_children()
        )

    @staticmethod
    def has_fields(declaration):
        """A record or list with fields for the compiler, see runtime/fields.h."""
        return any(qualified(base) in ("Record", "Array") for base in bases(definition(declaration)))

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
