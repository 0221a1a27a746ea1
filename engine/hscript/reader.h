#pragma once

#include "hscript/syntax.h"

namespace hscript {

struct ReaderOptions {
    int firstLine = 1;
    bool allowTypes = false;
    bool allowMetadata = false;
};

// Reads a source text into a tree in which every name is known to be a local or not. Throws SyntaxError.
Tree readSyntax(std::string_view source, const ReaderOptions& options);

} // namespace hscript
