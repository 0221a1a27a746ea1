#pragma once

#include "prelude.h"

// Stages: "stages/limo.json" says where the characters and the camera are.
class StageData {
  public:
    // The asset folder that the next screen searches first; set
    // by loading a chart, taken by the screen switch.
    inline static String forceNextDirectory;
    static void loadDirectory(Record chart);

    static Record getStageFile(const String& stage); // null when there is none

    HIDDEN static String stageOf(Record chart); // the one that it names or that belongs to its song
    // What the play state needs: the stage's file, with the usual places for whatever is missing.
    HIDDEN static Record getLayout(const String& stage);
};
