/*
 * Turns the text of a script into a Program by reading it into a tree and compiling that; syntax
 * errors of both steps become script errors with origin and line.
 */
#include "hscript/parser.h"

#include "hscript/compiler.h"
#include "hscript/reader.h"

namespace hscript {

Program::Program(Ref<FunctionCode> code) : code(std::move(code)) {}
Program::~Program() = default;

Ref<Program> Parser::parseString(const String& code, const String& origin) {
    try {
        Tree tree = readSyntax(code.view(), {line, allowTypes, allowMetadata});
        return make<Program>(compile(tree, origin));
    } catch (const SyntaxError& error) {
        line = error.line;
        raise(origin.std() + ":" + std::to_string(line) + ": " + error.text);
    }
}

} // namespace hscript
