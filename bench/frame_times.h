#pragma once
#include <algorithm>
#include <chrono>
#include <ctime>
#include <epoxy/gl.h>
#include <vector>

// Times frames as a player would see them. Without a window nothing waits for the finished picture, so each
// frame waits for the one before it, as a swap does.
class FrameTimes {
  public:
    void frameDone() {
        GLsync fence = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
        glFlush();
        if (previous_) {
            glClientWaitSync(previous_, 0, 1'000'000'000);
            glDeleteSync(previous_);
        }
        previous_ = fence;
        auto now = std::chrono::steady_clock::now();
        times_.push_back(std::chrono::duration<double, std::milli>(now - last_).count());
        last_ = now;
    }
    double median() {
        std::nth_element(times_.begin(), times_.begin() + std::ptrdiff_t(times_.size() / 2), times_.end());
        return times_[times_.size() / 2];
    }
    // Of all threads, a frame: tells more than the clock while the machine is busy with other things.
    double processorTime() const {
        return double(std::clock() - processorStart_) * 1000 / CLOCKS_PER_SEC / double(times_.size());
    }

  private:
    std::clock_t processorStart_ = std::clock();
    std::vector<double> times_;
    std::chrono::steady_clock::time_point last_ = std::chrono::steady_clock::now();
    GLsync previous_ = nullptr;
};
