#pragma once

namespace platform {

// A full OpenGL context without any display server, for tests and measurements. `valid` is false, with a log
// line, when the machine has no driver for it.
class OffscreenContext {
  public:
    OffscreenContext(int width, int height);
    ~OffscreenContext();
    OffscreenContext(const OffscreenContext&) = delete;

    bool valid() const { return context_; }
    void swap();

  private:
    void* window_ = nullptr;
    void* context_ = nullptr;
    void *windowBefore_, *contextBefore_; // whose turn it was, and is again afterwards
};

} // namespace platform
