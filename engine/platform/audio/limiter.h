#pragma once

namespace platform {

// Several loud tracks add up to more than a device can play: turns the sum down at once, and slowly up again.
class Limiter {
  public:
    explicit Limiter(int sampleRate) : recovery_(1.0f / float(sampleRate)) {}
    void apply(float* stereo, int frames);

  private:
    static bool tooLoud(const float* stereo, int frames);

    const float recovery_;
    float gain_ = 1;
};

} // namespace platform
