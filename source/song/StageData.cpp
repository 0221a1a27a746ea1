/*
 * Finds the stage that belongs to a chart and reads its file. A stage named in the chart comes
 * first, then the table of songs, then "stage". loadDirectory leaves the stage's asset folder in
 * forceNextDirectory for the next screen, while getLayout lays the file over a set of usual
 * values.
 */
#include "song/StageData.h"

#include "settings/Paths.h"
#include "settings/content_files.h"

// Keys are written as Paths::formatToSongPath returns them, because stageOf compares them with its
// result.
static constexpr std::pair<const char*, const char*> STAGES_OF_SONGS[] = {
    {"spookeez", "spooky"},
    {"south", "spooky"},
    {"monster", "spooky"},
    {"pico", "philly"},
    {"blammed", "philly"},
    {"philly", "philly"},
    {"philly-nice", "philly"},
    {"milf", "limo"},
    {"satin-panties", "limo"},
    {"high", "limo"},
    {"cocoa", "mall"},
    {"eggnog", "mall"},
    {"winter-horrorland", "mallEvil"},
    {"senpai", "school"},
    {"roses", "school"},
    {"thorns", "schoolEvil"},
    {"ugh", "tank"},
    {"guns", "tank"},
    {"stress", "tank"},
};

String StageData::stageOf(Record chart) {
    if (String named = chart.get("stage", ""); !named.isEmpty()) return named;
    const String song = Paths::formatToSongPath(chart.get("song", ""));
    for (auto [name, stage] : STAGES_OF_SONGS)
        if (song == name) return stage;
    return "stage";
}

void StageData::loadDirectory(Record chart) {
    const Record file = getStageFile(stageOf(chart));
    // Written even when there is no stage file, so the folder of the chart before doesn't linger.
    forceNextDirectory = file.isNull() ? "" : file.get("directory", "");
}

Record StageData::getStageFile(const String& stage) {
    const String path = findContent("stages/" + stage + ".json");
    return path.isNull() ? nullptr : readRecord(path);
}

StageLayout StageData::getLayout(const String& stage) {
    StageLayout layout{Record{
        {"directory", ""},
        {"defaultZoom", 0.9},
        {"isPixelStage", false},
        {"boyfriend", Array<>{770, 100}},
        {"girlfriend", Array<>{400, 130}},
        {"opponent", Array<>{100, 100}},
        {"hide_girlfriend", false},
        {"camera_boyfriend", Array<>{0, 0}},
        {"camera_opponent", Array<>{0, 0}},
        {"camera_girlfriend", Array<>{0, 0}},
        {"camera_speed", 1},
    }};
    const Record file = getStageFile(stage);
    if (file.isNull()) return layout;
    for (const String& key : file.fields()) {
        const Value value = file[key], usual = layout[key];
        // A key without a usual value is taken as it is. Numbers of either kind pass for each
        // other, so 1.5 may replace the whole 1 of camera_speed; a text there is traced and the 1
        // stays.
        const bool fits =
            usual.isNull() || usual.kind() == value.kind() || (usual.isNumber() && value.isNumber());
        if (fits) layout.set(key, value);
        else if (!value.isNull()) trace("stages/" + stage + ".json: " + key + " makes no sense");
    }
    return layout;
}
