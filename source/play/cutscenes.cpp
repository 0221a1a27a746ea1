#include "platform/files/files.h"
#include "play/PlayState.h"
#include "runtime/script_call.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "vlc/MP4Handler.h"

void PlayState::beginStory() {
    ++storiesBegun;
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

namespace {

// By which a script may show something else than a talk, a film or a sub-screen.
struct Means {
    bool isInCutscene;
    Array<Ref<FlxTimer>> timers = FlxTimer::globalManager->_timers.copy();
    Array<Ref<FlxTween>> tweens = FlxTween::globalManager->_tweens.copy();

    bool areMoreThan(const Means& before) const {
        return isInCutscene > before.isInCutscene || hasNew(timers, before.timers) ||
               hasNew(tweens, before.tweens);
    }

  private:
    template <class T> static bool hasNew(const Array<T>& now, const Array<T>& before) { // they come last
        return now.length > 0 && !before.contains(now[now.length - 1]);
    }
};

} // namespace

// In the next frame: the script that asked for a story may be the one that holds the song back. When it has seen
// that there is none, and shows something of its own, it also decides when the song begins.
void PlayState::goOnWithoutStory() {
    if (startedCountdown && !endingSong) return;
    const Ref<FlxTimer> nextFrame = make<FlxTimer>();
    nextFrame->start(0, Function(this, [this, stories = storiesBegun] {
                         const bool isSinging = startedCountdown && !endingSong;
                         if (!isSinging && !vexilDialogue && stories == storiesBegun) startAndEnd();
                     }));
    ScriptCall::afterwards([play = Ref<PlayState>(this), nextFrame, before = Means{inCutscene}] {
        if (Means{play->inCutscene}.areMoreThan(before)) nextFrame->cancel();
    });
}

// ---- dialogues ----

bool PlayState::startDialogue(Record dialogueFile, String song) {
    if (vexilDialogue) return true;
    if (DialogueBoxVexil::linesOf(dialogueFile).length == 0) {
        goOnWithoutStory();
        return false;
    }
    beginStory();
    const Ref<DialogueBoxVexil> box =
        make<DialogueBoxVexil>(dialogueFile, song, startedCountdown && !endingSong);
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
        goOnWithoutStory();
        return false;
    }
    beginStory();
    const Ref<vlc::MP4Handler> film = make<vlc::MP4Handler>();
    film->finishCallback = Function(this, [this] {
        showsFilm = false;
        startAndEnd();
    });
    showsFilm = true;
    film->playVideo(path);
    return true;
}
