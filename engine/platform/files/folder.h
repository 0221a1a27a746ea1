#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform::files {

// What a folder held when it was last looked at.
class Folder {
  public:
    // Kept until the folder changes; asking again costs one call into the system. Null, with errno set, when
    // the path is no folder or can't be read.
    static std::shared_ptr<const Folder> at(const std::string& path);

    // Without "." and "..", sorted ignoring case.
    const std::vector<std::string>& names() const { return sortedNames; }
    // The names that differ from this one at most in letter case, or in how accents are stored: itself first,
    // the others sorted.
    std::vector<std::string_view> matching(std::string_view name) const;

  private:
    struct Stamp;
    static std::shared_ptr<const Folder> readNow(const std::string& path);

    std::vector<std::string> sortedNames;
    std::vector<std::string> sortedKeys; // the same names ignoring case
};

} // namespace platform::files
