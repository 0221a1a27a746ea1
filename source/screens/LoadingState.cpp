#include "screens/LoadingState.h"

#include "screens/MusicBeatState.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"
#include "song/StageData.h"

void LoadingState::loadAndSwitchState(Ref<FlxState> target, bool stopMusic) {
    MusicBeatState::switchState(getNextState(target, stopMusic));
}

Ref<FlxState> LoadingState::getNextState(Ref<FlxState> target, bool stopMusic) {
    String folder = std::exchange(StageData::forceNextDirectory, nullptr);
    if (folder.isEmpty()) folder = "shared";
    Paths::setCurrentLevel(folder);
    platform::log("Setting asset folder to " + folder.std());
    if (stopMusic && FlxG::sound->music) FlxG::sound->music->stop();
    return target;
}

static String songFolder() { return Paths::formatToSongPath(PlaySession::SONG["song"].text()); }

Ref<openfl::media::Sound> LoadingState::getSongPath() {
    return Paths::returnSound("songs", songFolder() + "/Inst");
}
Ref<openfl::media::Sound> LoadingState::getVocalPath() {
    return Paths::returnSound("songs", songFolder() + "/Voices");
}
