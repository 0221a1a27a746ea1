#include "platform/audio/device_clock.h"
#include "platform/audio/mixer.h"
#include <SDL.h>
#include <chrono>
#include <string_view>

namespace platform {

namespace {

class DeviceOutput : public Output {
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
        wanted.samples = 512;
        wanted.callback = [](void* self, Uint8* bytes, int size) {
            static_cast<DeviceOutput*>(self)->fill(reinterpret_cast<float*>(bytes),
                                                   size / int(2 * sizeof(float)));
        };
        wanted.userdata = this;
        device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (device_) SDL_PauseAudioDevice(device_, 0);
        return device_ != 0;
    }

    int64_t heardFrame() override {
        std::lock_guard lock(mutex_);
        return clock_.heardFrame(seconds());
    }

  private:
    void fill(float* samples, int frames) {
        {
            std::lock_guard lock(mutex_);
            const int64_t rendered = mixer_.renderedFrames();
            // While this buffer is made, the one before it is heard. SDL tells no better.
            clock_.bufferTaken(seconds(), rendered - frames, rendered + frames);
        }
        mixer_.render(samples, frames);
    }

    static double seconds() {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }

    Mixer& mixer_;
    bool initialised_ = false;
    SDL_AudioDeviceID device_ = 0;
    std::mutex mutex_;
    DeviceClock clock_;
};

} // namespace

std::unique_ptr<Output> openDevice(Mixer& mixer) {
    auto output = std::make_unique<DeviceOutput>(mixer);
    if (!output->open()) return nullptr;
    return output;
}

} // namespace platform
