#include "play/GameOverSubstate.h"
#include "play/PauseSubState.h"
#include "play/PlayState.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"

// Whatever a song shows or plays for the first time in its middle is loaded before it begins.

void PlayState::cachePopUpScore() {
    auto load = [](const String& name) {
        Paths::image(PlaySession::isPixelStage ? "pixelUI/" + name + "-pixel" : name);
    };
    for (const char* rating : {"marv", "sick", "good", "bad", "shit", "combo"}) load(rating);
    for (int digit = 0; digit <= 9; ++digit) load("num"_s + digit);
}

void PlayState::listSoundsToLoad() {
    for (const char* sound : {"missnote1", "missnote2", "missnote3"}) precacheList.set(sound, "sound");
    if (!PauseSubState::songName.isNull()) precacheList.set(PauseSubState::songName, "music");
    else if (ClientPrefs::pauseMusic != "None")
        precacheList.set(Paths::formatToSongPath(ClientPrefs::pauseMusic), "music");
    precacheList.set("alphabet", "image");
}

// What nobody sees yet goes to the card bit by bit, else it would hold up the very frame that first shows it.
void PlayState::sendPictures() {
    for (const String& place : Paths::currentTrackedAssets.keys()) {
        const Ref<FlxGraphic> picture = Paths::currentTrackedAssets[place];
        if (picture && picture->bitmap && picture->bitmap->sendPart()) return;
    }
}

// Read in the background.
void PlayState::loadDefeat() {
    make<Boyfriend>(0, 0, GameOverSubstate::characterName)->destroy(); // its sheet stays
    Paths::sound(GameOverSubstate::deathSoundName);
    for (const String& music : {GameOverSubstate::loopSoundName, GameOverSubstate::endSoundName})
        Paths::music(music);
}

void PlayState::loadListedAssets() {
    for (const String& key : precacheList.keys()) {
        const String kind = precacheList[key];
        if (kind == "image") Paths::image(key);
        else if (kind == "sound") Paths::sound(key);
        else if (kind == "music") Paths::music(key);
    }
}
