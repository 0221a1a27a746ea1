#include "openfl/media/Sound.h"

#include "platform/files/files.h"

namespace openfl::media {

Ref<Sound> Sound::fromFile(String path) {
    constexpr size_t GROWTH = 12; // of a packed file, about
    Ref<Sound> sound = make<Sound>(platform::loadSound(path.std()));
    sound->room.take(platform::files::size(path.view()) * GROWTH);
    return sound;
}

} // namespace openfl::media
