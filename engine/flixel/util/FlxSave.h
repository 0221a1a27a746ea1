#pragma once

#include "flixel/util/IFlxDestroyable.h"

namespace flixel::util {

// One slot of the player's save folder. `data` holds live references: a list assigned to a field is the
// caller's own until the slot is read from disk again.
class FlxSave : public IFlxDestroyable {
  public:
    Record data = nullptr; // null while no slot is bound
    String name, path;

    bool bind(String name, String path = nullptr); // an absent slot is empty
    // Marks the slot; writing happens once, at the end of the frame. False when the last writing failed.
    bool flush(int minSize = 0);
    bool erase();
    void close();
    void destroy() override;
    static String validate(String text); // made safe as a file name

    HIDDEN static void writeMarked(); // by the frame loop, before a crash report and at exit
};

} // namespace flixel::util
