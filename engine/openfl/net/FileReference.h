#pragma once

#include "openfl/events/Event.h"

namespace openfl::net {

class FileFilter : public Object {
  public:
    // `extension`: "json"; of several, "*.png;*.jpg", the first one counts.
    FileFilter(String description, String extension) : description(description), extension(extension) {}
    String description, extension;
};

// A file that the player chooses in a dialog. Both functions return at once; then comes one of the events
// "complete" (saved), "select" (chosen, nothing is read yet), "cancel", "ioError".
class FileReference : public events::EventDispatcher {
  public:
    String name;                // without its folder; null until one is chosen
    String __path;              // the whole path
    HIDDEN String folder = "."; // where the dialog begins
    HIDDEN String problem;      // after "ioError": what the system says

    // Writes the text to the place that the player chooses; a file that stands there stays whole if that
    // fails.
    void save(Value text, String defaultFileName = "");
    bool browse(Array<Ref<FileFilter>> filters = nullptr);

  private:
    void tell(const char* event);
    void take(const std::string& path);
};

} // namespace openfl::net
