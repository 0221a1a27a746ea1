#include "platform/files/files.h"
#include "play/PlayState.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "vlc/MP4Handler.h"

// Goes on where the story has begun. In mid-song, what passed meanwhile doesn't count.
void PlayState::startAndEnd() {
    if (endingSong) return endSong();
    if (startedCountdown && inCutscene) {
        inCutscene = false;
        clearNotesBefore(Conductor::songPosition);
    }
    startCountdown();
}

// Dialogues are not told yet: the song begins at once.

void PlayState::startDialogue(Record dialogueFile, String song) { startAndEnd(); }

void PlayState::startNextDialogue() {}

void PlayState::skipDialogue() {}

void PlayState::schoolIntro(Ref<FlxSpriteGroup> dialogueBox) { startCountdown(); }

void PlayState::tankIntro() { startCountdown(); }

bool PlayState::startVideo(String name) {
    const String path = Paths::video(name);
    if (!platform::files::exists(path.view())) {
        addTextToDebug("Film not found: " + name, FlxColor::RED);
        // In the next frame: the script that asked may be the one that holds the song back.
        if (!startedCountdown || endingSong)
            make<FlxTimer>()->start(0, Function(this, [this] { startAndEnd(); }));
        return false;
    }
    inCutscene = true;
    Ref<vlc::MP4Handler> film = make<vlc::MP4Handler>();
    film->finishCallback = Function(this, [this] { startAndEnd(); });
    film->playVideo(path);
    return true;
}
