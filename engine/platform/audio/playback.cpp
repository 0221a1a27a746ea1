/*
 * Works out which position of a sound belongs to an output frame, and mixes samples from there. A
 * segment computes positions from its first frame, so rounding doesn't pile up from one call to
 * the next. PlaybackLine keeps several segments for the listener, who hears a change later than it
 * is rendered. Playback needs just the newest one, and moves its gains towards the wanted ones as
 * it mixes.
 */
#include "platform/audio/playback.h"
#include <algorithm>

namespace platform {

// Wider than a position: a looped sound may play for days.
static unsigned __int128 unwrapped(const PlaybackSegment& segment, int64_t outputFrame) {
    // Before its first frame is heard, a segment stays at its starting position instead of running
    // backwards.
    const int64_t passed = std::max<int64_t>(0, outputFrame - segment.frame);
    return segment.position + static_cast<unsigned __int128>(passed) * segment.step;
}

uint64_t PlaybackSegment::positionAt(int64_t outputFrame) const {
    const auto position = unwrapped(*this, outputFrame);
    if (position < length) return uint64_t(position);
    return looped ? uint64_t(position % length) : length;
}

uint64_t PlaybackSegment::endsUntil(int64_t outputFrame) const {
    const auto position = unwrapped(*this, outputFrame);
    // With a length of 100 frames, an unwrapped position of 250 means two ends when looped, and
    // one otherwise.
    return looped ? uint64_t(position / length) : position >= length;
}

void PlaybackLine::start(const PlaybackSegment& segment) {
    segments_ = {segment};
    endsPassed_ = 0;
}

void PlaybackLine::change(int64_t frame, uint64_t step, bool looped) {
    PlaybackSegment next = segments_.back();
    // The mixer calls this at every commit, so without this check the line would grow while
    // nothing changes.
    if (next.step == step && next.looped == looped) return;
    // Comes first, as positionAt() still needs the old frame, step and looping.
    next.position = next.positionAt(frame);
    next.frame = frame;
    next.step = step;
    next.looped = looped;
    segments_.push_back(next);
}

uint64_t PlaybackLine::positionAt(int64_t heardFrame) const {
    auto segment = segments_.end() - 1;
    while (segment != segments_.begin() && segment->frame > heardFrame) --segment;
    return segment->positionAt(heardFrame);
}

bool PlaybackLine::passEnd(int64_t heardFrame) {
    bool passed = false;
    for (;;) {
        const bool overtaken = segments_.size() > 1 && segments_[1].frame <= heardFrame;
        // A segment counts only until the next one begins, even if the heard frame is far beyond
        // that.
        const uint64_t ends = segments_.front().endsUntil(overtaken ? segments_[1].frame : heardFrame);
        passed |= ends > endsPassed_;
        endsPassed_ = ends;
        if (!overtaken) return passed;
        segments_.pop_front();
        // A segment added after the end begins at its length and so counts one end already, which
        // the segment before it has reported. Taking that as the starting count keeps it from
        // being reported twice.
        endsPassed_ = segments_.front().endsUntil(segments_.front().frame);
    }
}

constexpr float fullScale = 1.0f / 32768;

static float glide(float gain, float wanted) {
    // From silence to full gain takes 128 frames, about 3 ms at 44100 Hz. The limits in the next
    // line make the gain land exactly on the wanted one, which the test for a steady gain relies
    // on.
    constexpr float step = 1.0f / 128;
    return gain < wanted ? std::min(gain + step, wanted) : std::max(gain - step, wanted);
}

void Playback::mixInto(float* output, int frames, int64_t firstFrame) {
    uint64_t position = segment.positionAt(firstFrame);
    while (frames > 0) {
        if (position >= segment.length) {
            if (!segment.looped) return;
            position %= segment.length;
        }
        const bool steady = left == wantedLeft && right == wantedRight;
        const bool asStored = segment.step == oneFrame && position % oneFrame == 0;
        const int mixed =
            steady && asStored ? mixAsStored(output, frames, position) : mixFrame(output, position);
        output += 2 * mixed;
        frames -= mixed;
        position += segment.step * mixed;
    }
}

// Nearly all music plays like this, so it is worth its own short loop.
int Playback::mixAsStored(float* output, int frames, uint64_t position) const {
    const int64_t first = int64_t(position / oneFrame);
    // Stops at the end of the sound, where mixInto() wraps or returns. At least one frame is left,
    // as the position is below the length.
    const int count = int(std::min<int64_t>(frames, sound->frames() - first));
    const int channels = sound->channels, rightChannel = channels > 1;
    const int16_t* samples = sound->samples.data() + first * channels;
    const float leftScale = left * fullScale, rightScale = right * fullScale;
    for (int i = 0; i < count; ++i) {
        output[2 * i] += leftScale * samples[i * channels];
        output[2 * i + 1] += rightScale * samples[i * channels + rightChannel];
    }
    return count;
}

int Playback::mixFrame(float* output, uint64_t position) {
    left = glide(left, wantedLeft);
    right = glide(right, wantedRight);
    output[0] += left * fullScale * sampleAt(position, 0);
    output[1] += right * fullScale * sampleAt(position, sound->channels > 1);
    return 1;
}

// Between two frames: a cubic through their neighbours. A straight line would dull the cymbals.
float Playback::sampleAt(uint64_t position, int channel) const {
    const int64_t frame = int64_t(position / oneFrame);
    const float here = sound->samples[size_t(frame) * sound->channels + channel];
    const uint64_t fraction = position % oneFrame;
    if (fraction == 0) return here;

    const float t = float(fraction) / float(oneFrame);
    const float before = neighbour(frame - 1, channel), next = neighbour(frame + 1, channel);
    const float slope = (next - before) / 2, nextSlope = (neighbour(frame + 2, channel) - here) / 2;
    const float bend = 3 * (next - here) - 2 * slope - nextSlope,
                twist = 2 * (here - next) + slope + nextSlope;
    // At t = 0 this gives `here`; at t = 1 the slopes cancel out and `next` remains, so
    // neighbouring curves meet.
    return here + t * (slope + t * (bend + t * twist));
}

float Playback::neighbour(int64_t frame, int channel) const {
    const int64_t count = int64_t(segment.length / oneFrame);
    if (frame < 0 || frame >= count) {
        if (!segment.looped) return 0;
        // With 100 frames, -1 becomes 99 and 101 becomes 1, so the curve runs smoothly across the
        // seam of a loop.
        frame = (frame + count) % count;
    }
    return sound->samples[size_t(frame) * sound->channels + channel];
}

} // namespace platform
