#include "editors/Waveform.h"

namespace editors {

void Waveform::show(Array<Ref<openfl::media::Sound>> tracks, double startTime, double endTime, int width,
                    int height) {
    makeGraphic(width, height, FlxColor::TRANSPARENT, true);
    rows.assign(tracks.length > 0 ? height : 0, {});
    for (const Ref<openfl::media::Sound>& track : tracks)
        if (track && track->data()) add(*track->data(), startTime, endTime);
}

void Waveform::add(const platform::SoundData& track, double startTime, double endTime) {
    constexpr double LOUDEST = 65535;
    const double perMillisecond = track.sampleRate / 1000.0, start = startTime * perMillisecond;
    const double perRow = (endTime - startTime) * perMillisecond / double(rows.size());
    auto frameOf = [&](size_t row) {
        return std::clamp<int64_t>(int64_t(std::floor(start + double(row) * perRow)), 0, track.frames());
    };
    for (size_t row = 0; row < rows.size(); ++row) {
        const int64_t end = frameOf(row + 1);
        for (int ear : {0, track.channels - 1}) {
            int lowest = 0, highest = 0;
            for (int64_t frame = frameOf(row); frame < end; ++frame) {
                const int sample = track.samples[size_t(frame * track.channels + ear)];
                lowest = std::min(lowest, sample), highest = std::max(highest, sample);
            }
            rows[row].below -= lowest / LOUDEST;
            rows[row].above += highest / LOUDEST;
        }
    }
}

void Waveform::drawOn(FlxCamera& camera) {
    const platform::Matrix place = placement(camera, frameWidth, frameHeight);
    const FlxCamera::Area area = camera.area();
    const int first = std::max(0, int(area.top - place.ty)),
              end = std::min(int(rows.size()), int(std::ceil(area.bottom - place.ty)));
    const double middle = frameWidth / 2.0, scale = frameWidth / 1.12 / 2;
    platform::Quad quad = look();
    for (int row = first; row < end; ++row) {
        const double left = std::min(rows[size_t(row)].below * scale, middle),
                     right = std::min(rows[size_t(row)].above * scale, middle);
        quad.source = {0, 0, float(left + right), 1};
        quad.matrix = platform::combine({1, 0, 0, 1, float(middle - left), float(row)}, place);
        camera.drawQuad(quad);
    }
}

} // namespace editors
