#include "shell/Colorblind.h"

#include "settings/ClientPrefs.h"

namespace kavo {

using openfl::filters::BitmapFilter;

static Record filter(std::initializer_list<double> matrix) {
    return {{"filter", make<openfl::filters::ColorMatrixFilter>(Array<double>(matrix))}};
}

Array<Ref<BitmapFilter>> Colorblind::filters;
Ref<BitmapFilter> Colorblind::activeFilter;
// Colours that the player can't tell apart get another brightness: red darker than green, purple than blue; for
// the last filter blue than green. Greys stay.
// clang-format off
Map<String, Record> Colorblind::gameFilters = {
    {"DEUTERANOPIA", filter({ 0.75, 0.25,  0,    0, 0,
                             -0.35, 1.35,  0,    0, 0,
                             -0.35, 0.35,  1,    0, 0,
                              0,    0,     0,    1, 0})},
    {"PROTANOPIA",   filter({ 0.85, 0.15,  0,    0, 0,
                             -0.2,  1.2,   0,    0, 0,
                             -0.2,  0.2,   1,    0, 0,
                              0,    0,     0,    1, 0})},
    {"TRITANOPIA",   filter({ 1,    0.35, -0.35, 0, 0,
                              0,    1.45, -0.45, 0, 0,
                              0,    0.4,   0.6,  0, 0,
                              0,    0,     0,    1, 0})},
};
// clang-format on

void Colorblind::updateFilter() {
    filters = {};
    if (const Record entry = gameFilters[ClientPrefs::colorblindFilter]; !entry.isNull()) {
        activeFilter = entry["filter"].to<Ref<BitmapFilter>>();
        if (activeFilter) filters.push(activeFilter);
    }
    FlxG::game->setFilters(filters);
}

} // namespace kavo
