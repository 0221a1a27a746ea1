#include "hscript/names.h"

#include "platform/log.h"
#include "runtime/std/Std.h"

namespace hscript {

// Prints its arguments behind the place of the script that calls it.
class Trace final : public FunctionBody {
  public:
    Value call(const Value* arguments, int count) override {
        std::string text;
        for (int i = 0; i < count; ++i) text += (i ? ", " : "") + arguments[i].text().std();
        Position position = runningPosition(nullptr);
        platform::log(text, position.file.c_str(), position.line);
        return {};
    }
};

static void log(const String& message) {
    Position position = runningPosition(nullptr);
    platform::log(message.view(), position.file.c_str(), position.line);
}

Value findType(const String& path) {
    if (const Class* type = Class::resolve(path)) return type;
    return Enum::resolve(path);
}

// Scripts may name the file that a type stands in too: flixel.group.FlxGroup.FlxTypedGroup.
static Value findImported(const String& path) {
    Value type = findType(path);
    int name = path.lastIndexOf("."), file = name < 0 ? -1 : path.substr(0, name).lastIndexOf(".");
    return type.isNull() && file >= 0 ? findType(path.substr(0, file) + path.substr(name)) : type;
}

Value findOutside(Name name) {
    static const Function trace = Function::of(make<Trace>().get());
    return name == Name("trace") ? Value(trace) : findType(name.text());
}

// A class by its full name, or by the name under which the script knows it.
static Value findNamed(Context& context, const String& path) {
    Value type = findType(path);
    return type.isNull() ? context.variables.get(path) : type;
}

Value construct(Context& context, const String& path, const Value* arguments, int count) {
    Value type = findNamed(context, path);
    bool isException =
        type.isNull() && path.endsWith("Exception") && count; // `catch` gives its text the same members
    if (isException) return arguments[0];
    if (type.kind() != Value::Kind::Class) raise("Class "_s + path + " does not exist");
    return createInstance(type.rawClass(), arguments, count);
}

bool isOfType(Context& context, const Value& value, const String& path) {
    if (value.isNull()) return false;
    if (path == "Dynamic" || path == "Any" || path.endsWith("Exception")) return true;
    Value type = findNamed(context, path);
    if (type.isNull()) raise("There is no type "_s + path);
    return Std::isOfType(value, type);
}

bool isCaughtAs(Context& context, const Value& error, const String& type) {
    return type.isNull() || findNamed(context, type).isNull() || isOfType(context, error, type);
}

// In the window's message box. A program without a window logs it.
static void alert(const String& message, const String& title) {
    Value application = getProperty(findType("lime.app.Application"), "current");
    Value window = getProperty(application, "window");
    if (window.isNull()) log(title + ": " + message);
    else callMethod(window, "alert", message, title);
}

void import(Context& context, const String& path, Name as, bool wholePackage) {
    if (wholePackage) {
        String package = path + ".";
        for (const String& name : Class::all()) {
            String shortName = name.substr(package.length);
            bool isInside = name.startsWith(package.view()) && !shortName.contains(".");
            if (isInside && !context.variables.exists(shortName))
                context.variables.set(shortName, findType(name));
        }
        return;
    }
    if (context.variables.exists(as.text()))
        return log("Class " + as.text() + " already exists in the current script!");
    if (path.endsWith("Exception")) return; // these are known without it
    Value type = findImported(path);
    if (!type.isNull()) return context.variables.set(as.text(), type);
    if (context.missing.contains(path)) return; // the code may run in every frame
    context.missing.push(path);
    alert("Class / Enum at " + path + " does not exist.", "Haxe script error");
}

} // namespace hscript
