#pragma once

#include "platform/audio/sound_data.h"
#include "runtime/reflect.h"

namespace openfl::media {

// A decoded track, shared by all who play it. Decoding runs on its own thread from the moment of loading.
class Sound : public Object {
  public:
    HIDDEN explicit Sound(platform::PendingSound pending) : pending(std::move(pending)) {}
    static Ref<Sound> fromFile(String path);

    READ_PROPERTY(double, length); // milliseconds
    READ_PROPERTY(int, sampleRate);
    READ_PROPERTY(int, channels);
    double get_length() const { return data() ? data()->milliseconds() : 0; }
    int get_sampleRate() const { return data() ? data()->sampleRate : 0; }
    int get_channels() const { return data() ? data()->channels : 0; }

    HIDDEN const platform::SoundPointer& data() const {
        return pending.get();
    } // waits; null for a broken file

    HIDDEN const platform::PendingSound& decoding() const { return pending; }

  private:
    platform::PendingSound pending;
    Room::Media room;
};

} // namespace openfl::media
