#pragma once

#include <vlc/vlc.h>

namespace platform {

// What films need of libvlc. It is loaded for the first film; the game runs without it.
class LibVlc {
    void* library;
    bool isComplete = true;
    template <class F> F find(const char* name);
    explicit LibVlc(void* library);

  public:
    // Null, with a log line at the first call, when it isn't installed.
    static const LibVlc* load();

    decltype(&::libvlc_new) create;
    decltype(&::libvlc_release) release;
    decltype(&::libvlc_media_new_path) openPath;
    decltype(&::libvlc_media_new_location) openAddress;
    decltype(&::libvlc_media_add_option) addOption;
    decltype(&::libvlc_media_release) releaseMedia;
    decltype(&::libvlc_media_player_new_from_media) createPlayer;
    decltype(&::libvlc_media_player_release) releasePlayer;
    decltype(&::libvlc_media_player_play) play;
    decltype(&::libvlc_media_player_set_pause) setPause;
    decltype(&::libvlc_media_player_stop) stop;
    decltype(&::libvlc_media_player_set_position) setPosition;
    decltype(&::libvlc_media_player_get_state) state;
    decltype(&::libvlc_media_player_get_time) time;
    decltype(&::libvlc_media_player_get_length) length;
    decltype(&::libvlc_video_get_size) size;
    float (*rate)(libvlc_media_player_t*); // pictures a second
    decltype(&::libvlc_video_set_callbacks) setPictureCallbacks;
    decltype(&::libvlc_video_set_format_callbacks) setFormatCallbacks;
    decltype(&::libvlc_audio_set_volume) setVolume;
};

} // namespace platform
