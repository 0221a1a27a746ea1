#pragma once

#include "screens/MusicBeatSubstate.h"

// An empty sub-screen over the song. Lua scripts fill it and drive
// it: their hooks get the name it was opened with.
class CustomSubstate : public MusicBeatSubstate {
  public:
    explicit CustomSubstate(String name);

    inline static String name = "unnamed";      // of the one that was made last
    inline static Ref<CustomSubstate> instance; // while it is open

    void create() override;
    void update(double elapsed) override;
    void destroy() override;
};
