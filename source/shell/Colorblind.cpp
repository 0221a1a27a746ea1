#include "shell/Colorblind.h"

#include "settings/ClientPrefs.h"

namespace kavo {

using openfl::filters::BitmapFilter;

static Record filter(std::initializer_list<double> matrix) {
    return {{"filter", make<openfl::filters::ColorMatrixFilter>(Array<double>(matrix))}};
}

Array<Ref<BitmapFilter>> Colorblind::filters;
Ref<BitmapFilter> Colorblind::activeFilter;
// clang-format off
Map<String, Record> Colorblind::gameFilters = {
    {"DEUTERANOPIA", filter({ 0.43,  0.72, -0.15, 0, 0,
                              0.34,  0.57,  0.09, 0, 0,
                             -0.02,  0.03,  1,    0, 0,
                              0,     0,     0,    1, 0})},
    {"PROTANOPIA",   filter({ 0.2,   0.99, -0.19, 0, 0,
                              0.16,  0.79,  0.04, 0, 0,
                              0.01, -0.01,  1,    0, 0,
                              0,     0,     0,    1, 0})},
    {"TRITANOPIA",   filter({ 0.97,  0.11, -0.08, 0, 0,
                              0.02,  0.82,  0.16, 0, 0,
                              0.06,  0.88,  0.18, 0, 0,
                              0,     0,     0,    1, 0})},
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
