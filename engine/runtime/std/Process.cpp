#include "runtime/std/Process.h"

#include "runtime/script_rights.h"

namespace sys::io {

Process::Process(const String& name, const Array<String>& arguments) {
    ScriptRights::needPrograms();
    std::vector<std::string> words;
    if (!arguments.isNull())
        for (const String& word : arguments) words.push_back(word.std());
    try {
        program = std::make_unique<platform::ChildProcess>(name.std(), words);
    } catch (const std::runtime_error& error) {
        raise(error.what());
    }
}

} // namespace sys::io
