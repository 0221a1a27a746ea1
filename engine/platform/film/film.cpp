/*
 * Plays films through libvlc and passes their pictures to the game thread by way of a ring of
 * three buffers. open() makes an instance, a media with a fixed list of readers and a player, and
 * sets the callbacks before anything plays. The decoder then settles the size in setFormat(),
 * writes where beginPicture() points, and reports through endPicture() to showPicture(), which
 * lets the picture wait until takePicture() copies it out. The player has to stop before the state
 * that its callbacks use goes away.
 */
#include "platform/film/film.h"
#include "platform/files/files.h"
#include "platform/film/libvlc.h"
#include "platform/film/stepped_film.h"
#include "platform/host.h"
#include "platform/log.h"
#include "platform/numbers.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <fstream>
#include <functional>
#include <mutex>
#include <utility>
#include <vector>

namespace platform {

// What both sides touch. The decoder fills one picture of the ring; up to two others wait to be taken, since
// neither side keeps quite to its rhythm.
struct Exchange {
    // Guards the ring, its counters and the size. The decoder writes its pixels without it, into a
    // buffer that takePicture() doesn't read.
    std::mutex mutex;
    std::array<std::vector<std::uint8_t>, 3> ring;
    // The waiting pictures are at(0) to at(waiting - 1), oldest first, and the decoder's buffer is
    // at(waiting). waiting stays at 2 or less, so that this buffer isn't one of them.
    std::size_t first = 0, waiting = 0;
    int width = 0, height = 0;
    std::function<void()> pictureIsReady;

    std::vector<std::uint8_t>& at(std::size_t place) { return ring[(first + place) % ring.size()]; }

    // May come several times, until decoder and card agree.
    static unsigned setFormat(void** self, char* chroma, unsigned* width, unsigned* height, unsigned* pitch,
                              unsigned* lines) {
        Exchange& exchange = *static_cast<Exchange*>(*self);
        if (!Image::sizeAllowed(*width, *height)) return 0;
        std::memcpy(chroma, "RGBA", 4);
        *pitch = *width * 4, *lines = *height;
        std::lock_guard lock(exchange.mutex);
        exchange.width = int(*width), exchange.height = int(*height);
        // Pictures of the former size wouldn't fit the new width and height.
        exchange.waiting = 0;
        for (auto& picture : exchange.ring) picture.assign(std::size_t(*width) * *height * 4, 0);
        return 1;
    }

    static void* beginPicture(void* self, void** planes) {
        Exchange& exchange = *static_cast<Exchange*>(self);
        std::lock_guard lock(exchange.mutex);
        planes[0] = exchange.at(exchange.waiting).data();
        return nullptr;
    }

    static void endPicture(void* self, void*) { static_cast<Exchange*>(self)->pictureIsReady(); }
};

struct Film::Parts {
    const LibVlc* vlc;
    libvlc_instance_t* instance = nullptr;
    libvlc_media_player_t* player = nullptr;
    Exchange exchange;
};

// Counted here and in the destructor, so that a film given up halfway through open() frees its
// place too.
Film::Film() : parts(std::make_unique<Parts>()) { ++count; }

// Names of files may hold signs that mean something else in an address.
static libvlc_media_t* openMedia(const LibVlc& vlc, libvlc_instance_t* instance, const std::string& place) {
    const bool isAddress = place.starts_with("http://") || place.starts_with("https://");
    return isAddress ? vlc.openAddress(instance, place.c_str())
                     : vlc.openPath(instance, files::passage(place).c_str());
}

// Not lists of addresses, which would be fetched, and crash the player where they are broken. The last reader takes
// whatever comes, so the first byte tells which one that is.
static std::string readersFor(const std::string& place) {
    // Packets of a transport stream begin with 'G', and a program stream begins with a zero byte.
    // A missing or empty file gives EOF and so "ogg". The "none" at the end keeps libvlc from
    // trying further readers.
    const int first = files::size(place) > 0 ? std::ifstream(files::passage(place)).get() : EOF;
    const char* last = first == 'G' ? "ts" : first == 0 ? "ps" : "ogg";
    return std::string(":demux=mp4,mkv,avi,asf,avformat,") + last + ",none";
}

std::unique_ptr<Film> Film::open(const std::string& place, bool repeats) {
    const LibVlc* vlc = LibVlc::load();
    if (!vlc) return nullptr;
    constexpr int MOST = 16;
    if (count == MOST) {
        log("Too many films at once for " + place);
        return nullptr;
    }
    const bool isHeard = host().wantsSoundDevice();
    std::unique_ptr<Film> film(isHeard ? new Film : new SteppedFilm(repeats));
    Parts& parts = *film->parts;
    parts.vlc = vlc;
    // Its scripts would run on the game's own Lua, which is another one, and crash.
    std::vector<const char*> options = {"--no-lua", "--quiet"};
    if (!isHeard) options.insert(options.end(), {"--no-audio", "--no-drop-late-frames", "--no-skip-frames"});
    parts.instance = vlc->create(int(options.size()), options.data());
    try {
        if (libvlc_media_t* media = parts.instance ? openMedia(*vlc, parts.instance, place) : nullptr) {
            vlc->addOption(media, readersFor(place).c_str());
            vlc->addOption(media, ":avformat-format=flv"); // it would read lists as well
            if (repeats) vlc->addOption(media, ":input-repeat=65535");
            parts.player = vlc->createPlayer(media);
            // The player holds a reference of its own.
            vlc->releaseMedia(media);
        }
    } catch (const files::Error& error) {
        log(std::string("Can't show the film: ") + error.what());
        return nullptr;
    }
    if (!parts.player) {
        log("Can't show the film " + place);
        return nullptr;
    }
    // Has to be set before play(), since endPicture() calls it unchecked. The bare pointer holds
    // because close() ends the decoder's threads before the film is gone.
    parts.exchange.pictureIsReady = [shown = film.get()] { shown->showPicture(); };
    vlc->setFormatCallbacks(parts.player, Exchange::setFormat, nullptr);
    vlc->setPictureCallbacks(parts.player, Exchange::beginPicture, nullptr, Exchange::endPicture,
                             &parts.exchange);
    return film;
}

// A subclass that overrides showPicture() has to call close() in its own destructor: when this one
// runs, the subclass part is gone already, while the decoder may still report pictures.
Film::~Film() {
    close();
    if (parts->instance) parts->vlc->release(parts->instance);
    --count;
}

// A second call does nothing, as the player is null by then. Not to be called with the exchange
// locked: stop() waits for threads that may want that lock.
void Film::close() {
    if (!parts->player) return;
    parts->vlc->stop(parts->player); // its threads have ended then
    parts->vlc->releasePlayer(std::exchange(parts->player, nullptr));
}

double Film::picturesPerSecond() const { return parts->vlc->rate(parts->player); }

void Film::play() { parts->vlc->play(parts->player); }
void Film::setPaused(bool paused) { parts->vlc->setPause(parts->player, paused); }
void Film::seek(double part) { parts->vlc->setPosition(parts->player, float(part)); }
void Film::setVolume(double volume) {
    parts->vlc->setVolume(parts->player, wholeWithin(0, volume * 100, 100));
}

// Before play(), and while it loads or buffers, a film counts as opening.
Film::State Film::state() const {
    switch (parts->vlc->state(parts->player)) {
    case libvlc_Playing: return State::playing;
    case libvlc_Paused: return State::paused;
    case libvlc_Stopped:
    case libvlc_Ended: return State::ended;
    case libvlc_Error: return State::failed;
    default: return State::opening;
    }
}

int Film::time() const { return int(std::max<libvlc_time_t>(parts->vlc->time(parts->player), 0)); }
int Film::length() const { return int(std::max<libvlc_time_t>(parts->vlc->length(parts->player), 0)); }

// While libvlc knows no size yet, the zeros stay.
static Size sizeOf(const LibVlc& vlc, libvlc_media_player_t* player) {
    unsigned width = 0, height = 0;
    vlc.size(player, 0, &width, &height);
    return {int(width), int(height)};
}

int Film::width() const { return sizeOf(*parts->vlc, parts->player).width; }
int Film::height() const { return sizeOf(*parts->vlc, parts->player).height; }

void Film::showPicture() {
    Exchange& exchange = parts->exchange;
    std::lock_guard lock(exchange.mutex);
    // Either way first + waiting grows by one, which moves the decoder to the next buffer. With
    // first 0 and waiting 2 it has just filled ring[2]; first becomes 1, ring[1] and ring[2] wait,
    // and ring[0] is overwritten next.
    if (exchange.waiting + 1 < exchange.ring.size()) ++exchange.waiting;
    else ++exchange.first; // nobody takes them: the oldest goes
}

bool Film::takePicture(Image& picture) {
    Exchange& exchange = parts->exchange;
    std::lock_guard lock(exchange.mutex);
    if (exchange.waiting == 0) return false;
    if (picture.width() != exchange.width || picture.height() != exchange.height)
        picture = Image(exchange.width, exchange.height);
    std::memcpy(picture.row(0), exchange.at(0).data(), exchange.at(0).size());
    // The sum of both stays the same, so the buffer that the decoder may be filling right now
    // remains its own.
    ++exchange.first, --exchange.waiting;
    return true;
}

} // namespace platform
