/*
 * Draws a stretch of sound as bars around a middle line, one for each row of pixels, with time
 * running down. show just stores the stretch and sets the size. drawOn measures the samples again
 * at each drawing, for the rows within the camera's area, so no picture has to be kept up to date.
 */
#include "editors/Waveform.h"

namespace editors {

void Waveform::show(Ref<openfl::media::Sound> track, double startTime, double endTime, int width,
                    int height) {
    makeGraphic(width, height, FlxColor::TRANSPARENT, true);
    this->track = track;
    this->startTime = startTime;
    this->endTime = endTime;
}

// Rows share no sample and leave none out.
Waveform::Row Waveform::measure(const platform::SoundData& data, int row) const {
    auto frameAt = [&](int row) {
        // For 0 to 1000 ms on 100 rows at 44100 Hz, row 0 covers frames 0 to 440 and row 1 starts
        // at 441. Times outside the sound are clamped to its ends, which leaves an empty, silent
        // row.
        const double time = startTime + (endTime - startTime) * row / frameHeight;
        return std::clamp<int64_t>(int64_t(std::floor(time * data.sampleRate / 1000)), 0, data.frames());
    };
    constexpr double LOUDEST = 65535;
    const int64_t start = frameAt(row), end = frameAt(row + 1);
    Row found;
    // With one channel both passes read the same samples, so mono counts twice, like stereo with
    // equal ears.
    for (const int ear : {0, data.channels - 1}) {
        int lowest = 0, highest = 0;
        for (int64_t frame = start; frame < end; ++frame) {
            const int sample = data.samples[size_t(frame * data.channels + ear)];
            lowest = std::min(lowest, sample), highest = std::max(highest, sample);
        }
        found.below -= lowest / LOUDEST;
        found.above += highest / LOUDEST;
    }
    return found;
}

void Waveform::drawOn(FlxCamera& camera) {
    if (!track || !track->data()) return;
    const platform::Matrix place = placement(camera, frameWidth, frameHeight);
    const FlxCamera::Area area = camera.area();
    const int first = std::max(0, int(area.top - place.ty)),
              end = std::min(frameHeight, int(std::ceil(area.bottom - place.ty)));
    // A width of 224 gives a middle of 112 and a scale of 100: a loudness of 0.5 reaches 50
    // pixels, and above 1.12 the bar is cut at the edge.
    const double middle = frameWidth / 2.0, scale = frameWidth / 1.12 / 2;
    platform::Quad quad = look();
    for (int row = first; row < end; ++row) {
        const Row loudness = measure(*track->data(), row);
        const double left = std::min(loudness.below * scale, middle),
                     right = std::min(loudness.above * scale, middle);
        quad.source = {0, 0, float(left + right), 1};
        quad.matrix = platform::combine({1, 0, 0, 1, float(middle - left), float(row)}, place);
        camera.drawQuad(quad);
    }
}

} // namespace editors
