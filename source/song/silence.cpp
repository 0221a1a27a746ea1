/*
 * Makes a track without sound and chooses its length, ten minutes more than the chart's but at
 * most LONGEST_SILENCE.
 */
#include "song/silence.h"

double silenceFor(double songEnd) {
    constexpr double MINUTE = 60'000;
    return std::min(songEnd + 10 * MINUTE, LONGEST_SILENCE);
}

Ref<openfl::media::Sound> makeSilence(double milliseconds) {
    constexpr int RATE = 1000; // a sample for each millisecond
    auto data = std::make_shared<platform::SoundData>();
    data->sampleRate = RATE;
    data->channels = 1;
    // At least one sample, also for a length of zero or less.
    data->samples.resize(size_t(std::max(milliseconds, 1.0)));
    std::promise<platform::SoundPointer> ready;
    // Fulfilled before the sound gets its future, so nobody has to wait for this track.
    ready.set_value(data);
    return make<openfl::media::Sound>(ready.get_future().share());
}
