/*
 * Loads libvlc at run time and fills one table of its functions, through which films make their
 * calls.
 */
#include "platform/film/libvlc.h"
#include "platform/log.h"

#include <dlfcn.h>

namespace platform {

template <class F> F LibVlc::find(const char* name) {
    void* found = dlsym(library, name);
    // One missing name spoils the whole table, so callers needn't test single functions.
    isComplete = isComplete && found;
    return reinterpret_cast<F>(found);
}

LibVlc::LibVlc(void* library) : library(library) {
    // F is deduced from the member, so the pointer gets the type declared there. That the name
    // belongs to it is checked by nobody.
    auto take = [this]<class F>(F& function, const char* name) { function = find<F>(name); };
    take(create, "libvlc_new");
    take(release, "libvlc_release");
    take(openPath, "libvlc_media_new_path");
    take(openAddress, "libvlc_media_new_location");
    take(addOption, "libvlc_media_add_option");
    take(releaseMedia, "libvlc_media_release");
    take(createPlayer, "libvlc_media_player_new_from_media");
    take(releasePlayer, "libvlc_media_player_release");
    take(play, "libvlc_media_player_play");
    take(setPause, "libvlc_media_player_set_pause");
    take(stop, "libvlc_media_player_stop");
    take(setPosition, "libvlc_media_player_set_position");
    take(state, "libvlc_media_player_get_state");
    take(time, "libvlc_media_player_get_time");
    take(length, "libvlc_media_player_get_length");
    take(size, "libvlc_video_get_size");
    take(rate, "libvlc_media_player_get_fps");
    take(setPictureCallbacks, "libvlc_video_set_callbacks");
    take(setFormatCallbacks, "libvlc_video_set_format_callbacks");
    take(setVolume, "libvlc_audio_set_volume");
}

const LibVlc* LibVlc::load() {
    // Runs once, even when several threads ask. A failure is remembered too, so there is no second
    // try before the next start.
    static const LibVlc* const loaded = []() -> const LibVlc* {
        void* library = dlopen("libvlc.so.5", RTLD_NOW | RTLD_LOCAL);
        static LibVlc functions(library);
        // With a null handle dlsym() may still find names in the program itself, so the handle is
        // tested as well.
        if (library && functions.isComplete) return &functions;
        log("Films can't be shown: libvlc is missing");
        return nullptr;
    }();
    return loaded;
}

} // namespace platform
