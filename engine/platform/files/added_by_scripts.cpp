#include "platform/files/added_by_scripts.h"
#include "platform/files/find.h"
#include "platform/log.h"

#include <fstream>
#include <mutex>
#include <set>

namespace platform::files::added_by_scripts {

// A line for each change, "+file" or "-file": other copies of the game write into it too.
static std::string listFile() { return join(lookUp("mods"), LIST); }

static std::mutex mutex;

static const std::set<std::string>& read() {
    static std::set<std::string> files;
    static std::string known; // the place, as far as it was read
    static std::streamoff end = 0;

    const std::string place = listFile();
    std::ifstream list(place, std::ios::binary | std::ios::ate);
    const std::streamoff size = list ? std::streamoff(list.tellg()) : 0;
    if (place != known || size < end) files.clear(), known = place, end = 0;
    if (size == end) return files;
    list.seekg(end);
    for (std::string line; std::getline(list, line);)
        if (line.starts_with('+')) files.insert(line.substr(1));
        else if (line.starts_with('-')) files.erase(line.substr(1));
    // Whoever puts a file where there was none since the last start is somebody else.
    if (end == 0)
        std::erase_if(files, [](const std::string& file) { return lookUp("mods/" + file).empty(); });
    end = size;
    return files;
}

static void write(char sign, const std::string& file) {
    std::ofstream list(listFile(), std::ios::binary | std::ios::app);
    list << sign + file + "\n" << std::flush;
    if (!list) log("Can't note in " + listFile() + " that a script has added " + file);
}

bool contains(const std::string& file) {
    const std::lock_guard lock(mutex);
    return read().contains(file);
}

void add(const std::string& file) {
    const std::lock_guard lock(mutex);
    if (!read().contains(file)) write('+', file);
}

void remove(const std::string& file) {
    const std::lock_guard lock(mutex);
    if (read().contains(file)) write('-', file);
}

} // namespace platform::files::added_by_scripts
