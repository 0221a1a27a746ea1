#include "platform/audio/device_clock.h"
#include "platform/audio/mixer.h"
#include "platform/audio/wall_clock.h"
#include <SDL.h>
#include <algorithm>
#include <atomic>
#include <string_view>

namespace platform {

namespace {

class DeviceOutput : public Device {
  public:
    explicit DeviceOutput(Mixer& mixer) : mixer_(mixer), clock_(mixer.sampleRate()) {}

    ~DeviceOutput() override {
        if (device_) SDL_CloseAudioDevice(device_);
        // Sound is initialised apart from video: a machine without one of them still has the other.
        if (initialised_) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    bool open() {
        initialised_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
        if (!initialised_) return false;
        // It rounds the length of a buffer to milliseconds: music would run 5% fast.
        if (SDL_GetCurrentAudioDriver() == std::string_view("dummy")) return false;
        SDL_AudioSpec wanted{};
        wanted.freq = mixer_.sampleRate();
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = 1024; // with fewer, busy machines leave gaps
        wanted.callback = [](void* self, Uint8* bytes, int size) {
            static_cast<DeviceOutput*>(self)->fill(reinterpret_cast<float*>(bytes),
                                                   size / int(2 * sizeof(float)));
        };
        wanted.userdata = this;
        device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (!device_) return false;
        // When a server comes back, it shall find the sound card free.
        SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
        SDL_PauseAudioDevice(device_, 0);
        return true;
    }

    void start() override { plays_ = true; }
    void stop() override { plays_ = false; }

    bool flows() override {
        constexpr int first = 3; // fill the device's own buffers, whether it runs or not
        constexpr double patience = 0.25;
        return taken_ > first && wallClock() - lastTaken_ < patience;
    }
    bool hasEnded() override { return SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED; }

    int64_t heardFrame() override {
        std::lock_guard lock(mutex_);
        return clock_.heardFrame(wallClock());
    }

  private:
    void fill(float* samples, int frames) {
        const double now = lastTaken_ = wallClock();
        ++taken_;
        if (!plays_) {
            std::fill_n(samples, 2 * frames, 0.0f);
            return;
        }
        {
            std::lock_guard lock(mutex_);
            const int64_t rendered = mixer_.renderedFrames();
            // While this buffer is made, the one before it is heard. SDL tells no better.
            clock_.bufferTaken(now, rendered - frames, rendered + frames);
        }
        mixer_.render(samples, frames);
    }

    Mixer& mixer_;
    bool initialised_ = false;
    SDL_AudioDeviceID device_ = 0;
    std::atomic<bool> plays_ = false;
    std::atomic<int64_t> taken_ = 0; // buffers
    std::atomic<double> lastTaken_ = 0;
    std::mutex mutex_;
    DeviceClock clock_;
};

} // namespace

std::unique_ptr<Device> openDevice(Mixer& mixer) {
    auto output = std::make_unique<DeviceOutput>(mixer);
    if (!output->open()) return nullptr;
    return output;
}

} // namespace platform
