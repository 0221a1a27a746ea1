#pragma once

#include "lime/app/Future.h"
#include "lime/utils/Signal.h"

namespace lime::utils {

// Names the folder of a library. The file that it is named after
// need not exist: a library holds what its folder holds.
class AssetManifest : public Object {
  public:
    String name, rootPath;
    static Ref<app::Future> loadFromFile(String path, String rootPath = nullptr); // a future of a manifest
};

// A folder of files that are found by id. It always shows what the disk holds now.
class AssetLibrary : public Object {
  public:
    HIDDEN explicit AssetLibrary(String name) : name(name) {}
    static Ref<AssetLibrary> fromManifest(Ref<AssetManifest> manifest);

    String name;
    Ref<lime::utils::Signal> onChange = make<lime::utils::Signal>();
    // `id` without the library's name, "assets/songs/x.ogg". A null type accepts any file.
    bool exists(String id, String type = nullptr) const;
    Array<String> list(String type = nullptr) const;

  private:
    std::string folder() const;
};

} // namespace lime::utils
