#pragma once

#include "runtime/value.h"

namespace hscript {

class FunctionCode;

// A script that is ready to run, in any number of interpreters.
class Program : public Object {
  public:
    HIDDEN explicit Program(Ref<FunctionCode> code);
    ~Program() override;
    HIDDEN const Ref<FunctionCode> code;
};

class Parser : public Object {
  public:
    int line = 1;               // of the first line of the next text; after an error the line of the error
    bool allowTypes = false;    // accept type annotations, without effect
    bool allowMetadata = false; // accept @:metadata, without effect

    // `origin` is the file name in positions. Raises an error with a text when the code can't be understood.
    Ref<Program> parseString(const String& code, const String& origin = "script");
};

} // namespace hscript
