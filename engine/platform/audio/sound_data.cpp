#include "platform/audio/sound_data.h"
#include "platform/background.h"
#include "platform/files/files.h"
#include "platform/log.h"
#include <algorithm>
#include <cmath>
#include <sndfile.h>

namespace platform {

// Loud files reach beyond full scale once decoded; without the clamp they would wrap. Rounded by hand, so that
// the compiler takes several at once: songs have millions of them.
static int16_t toSample(float value) {
    const float scaled = std::clamp(value * 32768.0f, -32768.0f, 32767.0f);
    return std::isnan(value) ? 0 : int16_t(int(scaled + std::copysign(0.5f, scaled)));
}

static std::vector<int16_t> readSamples(SNDFILE* file, const SF_INFO& info) {
    // A header may promise anything, so it is believed for a quarter of an hour only.
    const sf_count_t promised = std::clamp<sf_count_t>(info.frames, 0, sf_count_t(info.samplerate) * 900);
    std::vector<int16_t> samples;
    samples.reserve(size_t(promised) * info.channels);
    std::vector<float> block(size_t(4096) * info.channels);
    // Hours of silence are a small file that would fill the memory.
    constexpr size_t MOST_SAMPLES = 1 << 28;
    while (samples.size() < MOST_SAMPLES) {
        const sf_count_t frames = sf_readf_float(file, block.data(), 4096);
        if (frames <= 0) break;
        const size_t before = samples.size(), count = size_t(frames * info.channels);
        samples.resize(before + count);
        std::transform(block.data(), block.data() + count, samples.data() + before, toSample);
    }
    return samples;
}

static SoundPointer failed(const std::string& file, const std::string& reason) {
    log("Can't load sound " + file + ": " + reason);
    return nullptr;
}

SoundPointer decodeSound(const std::string& file) try {
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> source(
        sf_open_fd(files::openToRead(file), SFM_READ, &info, true), sf_close);
    if (!source) return failed(file, sf_strerror(nullptr));
    auto sound = std::make_shared<SoundData>();
    sound->sampleRate = info.samplerate;
    sound->channels = info.channels;
    sound->samples = readSamples(source.get(), info);
    if (sound->samples.empty()) return failed(file, "it holds no sound");
    return sound;
} catch (const std::exception& error) {
    return failed(file, error.what());
}

PendingSound loadSound(std::string file) {
    try {
        file = files::passage(file); // whether a script may have it is decided here, not on the other thread
    } catch (const files::Error& error) {
        std::promise<SoundPointer> refused;
        refused.set_value(failed(file, error.what()));
        return refused.get_future().share();
    }
    return inBackground([file = std::move(file)] { return decodeSound(file); }).share();
}

} // namespace platform
