/*
 * Gives the mixer one lasting output, backed by a sound device while that flows and by a clock
 * otherwise. Before a commit it reads the heard frame, then collects a device opened on another
 * thread or begins to open one, and at last switches sides if needed. A new clock goes on from the
 * frame just read, so the count doesn't jump.
 */
#include "platform/audio/mixer.h"
#include "platform/audio/wall_clock.h"
#include "platform/log.h"
#include <algorithm>
#include <future>

namespace platform {

namespace {

class KeptDevice : public Output {
  public:
    KeptDevice(Mixer& mixer, OpenDevice open, std::function<double()> seconds)
        : mixer_(mixer), open_(std::move(open)), seconds_(std::move(seconds)),
          clock_(followClock(mixer, seconds_)), nextAttempt_(seconds_()) {}

    int64_t heardFrame() override { return current().heardFrame(); }

    void beforeCommit() override {
        // Read before openAnother(), which may move device_ away while clock_ is still null: until
        // chooseOutput() makes a clock, current() would have nothing to refer to.
        const int64_t heard = heardFrame();
        if (opening_.valid()) takeOpened();
        else if (device_ ? device_->hasEnded() : seconds_() >= nextAttempt_) openAnother();
        chooseOutput(heard);
        current().beforeCommit();
    }

  private:
    Output& current() { return clock_ ? *clock_ : static_cast<Output&>(*device_); }

    void chooseOutput(int64_t heard) {
        const bool isHeard = device_ && device_->flows();
        if (isHeard == !clock_) return;
        clock_ = isHeard ? nullptr : followClock(mixer_, seconds_, heard);
        if (isHeard) device_->start();
        else if (device_) device_->stop();
    }

    // To close a device may take as long as to open one.
    void openAnother() {
        if (device_) {
            log("The sound device is gone");
            device_->stop();
        }
        opening_ = std::async(std::launch::async, [this, old = std::move(device_)]() mutable {
            old = nullptr;
            return open_(mixer_);
        });
    }

    void takeOpened() {
        if (opening_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        device_ = opening_.get();
        hadDevice_ |= device_ != nullptr;
        // A machine without sound prints lines about it each time.
        if (!hadDevice_) pause_ = std::min(2 * pause_, 24.0);
        // Starting from a pause_ of 3, failures wait 6, 12 and then 24 seconds; once a device was
        // found, the pause grows no more.
        nextAttempt_ = seconds_() + pause_;
    }

    Mixer& mixer_;
    const OpenDevice open_;
    const std::function<double()> seconds_;
    std::unique_ptr<Device> device_; // null while there is none
    std::unique_ptr<Output> clock_;  // null while the device is heard
    bool hadDevice_ = false;
    double pause_ = 3, nextAttempt_;
    // Declared last, so destroyed first: a future from std::async waits for its task, which uses
    // open_ and mixer_.
    std::future<std::unique_ptr<Device>> opening_;
};

} // namespace

std::unique_ptr<Output> keepDevice(Mixer& mixer, OpenDevice open, std::function<double()> seconds) {
    return std::make_unique<KeptDevice>(mixer, std::move(open), std::move(seconds));
}

std::unique_ptr<Output> keepStandardDevice(Mixer& mixer) { return keepDevice(mixer, openDevice, wallClock); }

} // namespace platform
