#include "platform/files/files.h"
#include "play/PlayState.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "vlc/MP4Handler.h"

void PlayState::beginStory() {
    inCutscene = true;
    if (startedCountdown) notes->visible = false;
}

// Goes on where the story has begun. In mid-song, what passed meanwhile doesn't count.
void PlayState::startAndEnd() {
    if (endingSong) return endSong();
    if (startedCountdown && inCutscene) {
        inCutscene = false;
        notes->visible = true;
        clearNotesBefore(Conductor::songPosition);
        releaseLanesLetGo();
    }
    startCountdown();
}

// In the next frame: the script that asked for a story may be the one that holds the song back.
void PlayState::goOnWithoutStory() {
    if (!startedCountdown || endingSong)
        make<FlxTimer>()->start(0, Function(this, [this] { startAndEnd(); }));
}

// ---- dialogues ----

bool PlayState::startDialogue(Record dialogueFile, String song) {
    if (vexilDialogue) return true;
    if (DialogueBoxVexil::linesOf(dialogueFile).length == 0) {
        goOnWithoutStory();
        return false;
    }
    beginStory();
    Ref<DialogueBoxVexil> box = make<DialogueBoxVexil>(dialogueFile, song, startedCountdown && !endingSong);
    box->finishThing = Function(this, [this] {
        remove(std::exchange(vexilDialogue, nullptr), true);
        startAndEnd();
    });
    box->nextDialogueThing = Function(this, [this] { startNextDialogue(); });
    box->skipDialogueThing = Function(this, [this] { skipDialogue(); });
    box->cameras = {camHUD};
    add(box);
    vexilDialogue = box;
    return true;
}

void PlayState::startNextDialogue() { callOnScripts("onNextDialogue", {++dialogueCount}); }

void PlayState::skipDialogue() { callOnScripts("onSkipDialogue", {dialogueCount}); }

// ---- films ----

bool PlayState::startVideo(String name) {
    const String path = Paths::video(name);
    if (!platform::files::exists(path.view())) {
        addTextToDebug("Film not found: " + name, FlxColor::RED);
        goOnWithoutStory();
        return false;
    }
    beginStory();
    Ref<vlc::MP4Handler> film = make<vlc::MP4Handler>();
    film->finishCallback = Function(this, [this] { startAndEnd(); });
    film->playVideo(path);
    return true;
}
