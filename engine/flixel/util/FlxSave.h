#pragma once

#include "flixel/util/IFlxDestroyable.h"

#include <string>

namespace flixel::util {

// One slot of the player's save folder. `data` holds live references. All who bind the same slot share them.
class FlxSave : public IFlxDestroyable {
  public:
    Record data = nullptr; // null while no slot is bound
    String name, path;

    bool bind(String name, String path = nullptr); // an absent slot is empty
    // Marks the slot; writing happens once, at the end of the frame. False when the last writing failed.
    bool flush(int minSize = 0);
    bool erase(); // false for scripts when the game has the slot too
    void close();
    void destroy() override;
    static String validate(String text); // made safe as a file name

    HIDDEN const std::string& getFile() const { return file; } // see runtime/saves.h

  private:
    std::string file;
};

} // namespace flixel::util
