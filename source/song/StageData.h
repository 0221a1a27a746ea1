#pragma once

#include "prelude.h"
#include "runtime/fields.h"

// The file of a stage, with everything in it.
struct HIDDEN StageLayout : Record {
    FIELD(double, defaultZoom);
    FIELD(bool, isPixelStage);
    FIELD(Array<double>, boyfriend); // where they stand
    FIELD(Array<double>, girlfriend);
    FIELD(Array<double>, opponent);
    FIELD(bool, hide_girlfriend);
    FIELD(Array<double>, camera_boyfriend); // the camera's way from them
    FIELD(Array<double>, camera_opponent);
    FIELD(Array<double>, camera_girlfriend);
    FIELD(double, camera_speed);
    FIELD(Array<double>, world_rating_position); // null: the player's own
};

// Stages: "stages/limo.json" says where the characters and the camera are.
class StageData {
  public:
    // The asset folder that the next screen searches first; set
    // by loading a chart, taken by the screen switch.
    inline static String forceNextDirectory;
    static void loadDirectory(Record chart);

    static Record getStageFile(const String& stage); // null when there is none

    HIDDEN static String stageOf(Record chart); // the one that it names or that belongs to its song
    // The stage's file, with the usual places for whatever is missing.
    HIDDEN static StageLayout getLayout(const String& stage);
};
