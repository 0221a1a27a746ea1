#include "platform/audio/sound_data.h"
#include "platform/background.h"
#include "platform/files/files.h"
#include "platform/log.h"
#include <algorithm>
#include <cmath>
#include <sndfile.h>
#include <sys/mman.h>
#include <unistd.h>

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

// An mp3 with a cover becomes an Ogg file that holds a film as well, which libsndfile refuses. This copies the
// pages of the sound into a file in memory.
static int withoutFilm(const std::string& file) {
    constexpr size_t HEAD = 27, SERIAL = 14;
    const std::string ogg = files::read(file);
    std::string sound, serial = "none";
    for (size_t start = 0; start + HEAD <= ogg.size() && ogg.compare(start, 4, "OggS") == 0;) {
        const size_t content = start + HEAD + uint8_t(ogg[start + HEAD - 1]);
        if (content > ogg.size()) break;
        size_t end = content;
        for (size_t i = start + HEAD; i < content; ++i) end += uint8_t(ogg[i]);
        if (ogg.compare(content, 7, "\1vorbis") == 0 || ogg.compare(content, 8, "OpusHead") == 0)
            serial = ogg.substr(start + SERIAL, 4);
        if (ogg.compare(start + SERIAL, 4, serial) == 0) sound.append(ogg, start, end - start);
        start = end;
    }
    const int copy = memfd_create("sound", MFD_CLOEXEC);
    if (write(copy, sound.data(), sound.size()) > 0) lseek(copy, 0, SEEK_SET);
    return copy;
}

using OpenSound = std::unique_ptr<SNDFILE, int (*)(SNDFILE*)>;
static OpenSound openSound(int file, SF_INFO& info) {
    info = {};
    return {sf_open_fd(file, SFM_READ, &info, true), sf_close};
}

SoundPointer decodeSound(const std::string& file) try {
    SF_INFO info;
    OpenSound source = openSound(files::openToRead(file), info);
    const std::string refusal = sf_strerror(nullptr);
    if (!source) source = openSound(withoutFilm(file), info);
    if (!source) return failed(file, refusal);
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
