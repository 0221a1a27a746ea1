#pragma once

#include "hscript/interp.h"
#include "prelude.h"
#include "runtime/std/Sys.h"
#include "screens/screen_override.h"

namespace kavo {

// A running Haxe-syntax script. Its code runs once, which defines its functions; from then on the owner calls
// them by name. Whatever goes wrong in them ends that call, and is told in a window.
class TembraHX : public IFlxDestroyable {
  public:
    // Type 0: `path` is a file; 1: it is the code. `primer` is called with this object before the code runs.
    explicit TembraHX(String path, Function primer = nullptr, int type = 0);

    inline static Array<String>& supportedFileTypes = scriptFileTypes;
    // The player is asked before code runs that contains one of
    // these. What stands here at the start counts always.
    static Array<String> possiblyMaliciousCode;
    inline static Function println = Sys::println; // where their traces go

    Ref<hscript::Interp> interp; // null when the script could not be read, was refused, and after destroy()
    String scriptName;
    int scriptType;
    bool loaded = false;       // its code has run without an error
    bool ignoreErrors = false; // of its functions
    HIDDEN bool hasFailed = false;

    Value runFunc(String name, Array<> args = nullptr); // null when it fails
    Value execute(String code);                         // more code for the same interpreter
    Value get(String name) const;
    void set(String name, Value value);
    void remove(String name);
    bool interpVarExists(String name) const;
    void traace(String text);
    void destroy() override; // the script's own function of that name is the owner's to call

    // Shows what is wrong in a window when the code is `critical`.
    // Without that and without a `path`, raises it.
    static Ref<hscript::Program> getExprFromString(String code, bool critical = false, String path = nullptr);
    static Record _dynamicify(Map<String> map);

  private:
    void open(const Function& primer);
    void start(const String& code);
    Ref<hscript::Program> parse(const String& code); // null after telling what is wrong
    int line() const;                                // that runs, or where the last error was
    void showFailure(const String& error);
    void showOnce(const String& report, const String& title = nullptr);
    Array<String> shown; // the screen has a new script object, and so a new list
};

} // namespace kavo
