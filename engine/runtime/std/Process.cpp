/*
 * Starts a child process once the rights and the player allow it. The constructor checks the right
 * to start programs first, then the consent to the whole command, and starts the program last, so
 * a refusal leaves nothing running.
 */
#include "runtime/std/Process.h"

#include "runtime/script_rights.h"

#include <map>

namespace sys::io {

static void needConsent(const String& command) {
    static std::map<std::string, bool> answers; // each is asked about once
    if (!ScriptRights::areLimited()) return;
    const auto [answer, isNew] = answers.try_emplace(command.std());
    // try_emplace() has stored false already, so a question that ends in an exception counts as a
    // no from then on.
    if (isNew) answer->second = Process::playerAllows(command);
    if (!answer->second) raise("The player doesn't want this program to start: " + command);
}

Process::Process(const String& name, const Array<String>& arguments) {
    ScriptRights::needPrograms();
    std::vector<std::string> words;
    if (!arguments.isNull())
        for (const String& word : arguments) words.push_back(word.std());
    needConsent(words.empty() ? name : name + " " + arguments.join(" "));
    try {
        program = std::make_unique<platform::ChildProcess>(name.std(), words);
    } catch (const std::runtime_error& error) {
        raise(error.what());
    }
}

} // namespace sys::io
