/*
 * Plays a talk with sliding portraits and a speech bubble, either by itself or during a song. The
 * constructor creates one portrait per name, the bubble and the text, and begins the first line.
 * Until the last line is accepted, update runs `play`, which handles the key, the bubble and the
 * portraits; after `close` it runs `leave`, which clears the parts away and calls `finishThing`.
 * `lastCharacter` and `currentText` tie these steps together: who is speaking, and which line
 * comes next.
 */
#include "widgets/DialogueBoxVexil.h"

#include "openfl/utils/Assets.h"
#include "settings/ClientPrefs.h"
#include "settings/CoolUtil.h"
#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "settings/content_files.h"

static constexpr char OPENING[] = "Open"; // how the names of a bubble's first animations end

DialogueDefinition DialogueBoxVexil::parseDialogue(String path) {
    // Where the lookup finds nothing, the path is read as it was given.
    const String file = openfl::utils::Assets::getPath(path); // Paths.json() gives "shared:assets/shared/…"
    return {readRecord(file.isNull() ? path : file)};
}

Array<DialogueLine> DialogueBoxVexil::linesOf(const Record& file) {
    if (file.isNull()) return {};
    // Null lines are dropped here, so that later loops can read a portrait from each line.
    return DialogueDefinition{file}.dialogue.filter([](const DialogueLine& line) { return !line.isNull(); });
}

// ---- opening ----

DialogueBoxVexil::DialogueBoxVexil(Record file, String song, bool duringSong)
    : dialogueList{file}, duringSong(duringSong) {
    dialogueList.dialogue = linesOf(file);
    if (!song.isEmpty()) startMusic(song);
    bgFade = add(make<FlxSprite>(-500, -500));
    bgFade->makeGraphic(FlxG::width * 2, FlxG::height * 2, FlxColor::WHITE);
    bgFade->alpha = 0;
    spawnCharacters();
    box = add(makeBubble());
    daText = add(makeText());
    scrollFactor.set();
    // Needs the portraits, the bubble and the text, so it comes last.
    startNextDialog();
}

void DialogueBoxVexil::startMusic(const String& song) {
    const Ref<openfl::media::Sound> track = Paths::music(song);
    // During a song the shared music belongs to that song, and playMusic would replace it. This
    // sound plays beside it, looping from volume 0.
    if (duringSong) ownMusic = FlxG::sound->load(track, 0, true, nullptr, true);
    else FlxG::sound->playMusic(track, 0);
    (duringSong ? ownMusic : FlxG::sound->music)->fadeIn(2, 0, 1);
}

void DialogueBoxVexil::spawnCharacters() {
    Array<String> names;
    // Someone who speaks several lines gets one portrait, in the order of first appearance.
    for (const DialogueLine& line : dialogueList.dialogue)
        if (!names.contains(line.portrait)) names.push(line.portrait);
    for (const String& name : names) {
        Ref<DialogueCharacter> portrait = add(make<DialogueCharacter>(0, 0, name));
        portrait->alpha = CoolUtil::ALMOST_INVISIBLE;
        portrait->takePlace();
        const bool rises = portrait->isAt("center");
        // Keeps the place where the portrait stands while it speaks: y for the centre, x for the
        // sides. It is stored before the portrait is moved away, and movePortraits leads back to
        // it.
        portrait->startingPos = rises ? portrait->y : portrait->x;
        if (rises) portrait->y += FlxG::height;
        else portrait->x += portrait->isAt("right") ? -offsetPos : offsetPos;
        arrayCharacters.push(portrait);
    }
}

// ---- the bubble ----

Ref<FlxSprite> DialogueBoxVexil::makeBubble() {
    static constexpr struct {
        const char *name, *frames;
        bool loops;
    } ANIMATIONS[] = {
        {"normal", "speech bubble normal", true},
        {"normalOpen", "Speech Bubble Normal Open", false},
        {"angry", "AHH speech bubble", true},
        {"angryOpen", "speech bubble loud open", false},
        {"center-normal", "speech bubble middle", true},
        {"center-normalOpen", "Speech Bubble Middle Open", false},
        {"center-angry", "AHH Speech Bubble middle", true},
        {"center-angryOpen", "speech bubble Middle loud open", false},
    };
    Ref<FlxSprite> bubble = make<FlxSprite>(70, top() + 370);
    bubble->frames = Paths::getSparrowAtlas("speech_bubble");
    bubble->antialiasing = ClientPrefs::globalAntialiasing;
    for (const auto& [name, frames, loops] : ANIMATIONS)
        bubble->animation->addByPrefix(name, frames, 24, loops);
    bubble->animation->play("normal", true);
    // Comes after the first animation is playing, because the width is that of its frame.
    bubble->setGraphicSize(int(bubble->width * 0.9));
    bubble->updateHitbox();
    return bubble;
}

void DialogueBoxVexil::showBubble(const Ref<FlxSprite>& bubble, const DialogueCharacter& speaker,
                                  const String& type, bool opens) {
    // Set before updateBoxOffsets, which reads it. The flip turns the bubble towards a speaker on
    // the left.
    bubble->flipX = speaker.isAt("left");
    const String name = (speaker.isAt("center") ? "center-" : "") + type;
    bubble->animation->play(opens ? name + OPENING : name, true);
    updateBoxOffsets(bubble);
}

void DialogueBoxVexil::updateBoxOffsets(Ref<FlxSprite> box) {
    // The animations differ in size, so the hit box is renewed first; it also resets the offset
    // that is set below.
    box->updateHitbox();
    const String name = box->animation->name;
    if (name.startsWith("angry")) box->offset.set(50, 65);
    else if (name.startsWith("center-angry")) box->offset.set(50, 30);
    else box->offset.set(10, 0);
    // An angry bubble that isn't flipped ends at 50, 75, a normal one at 10, 10.
    if (!box->flipX) box->offset.y += 10;
}

// ---- the text ----

Ref<TypedAlphabet> DialogueBoxVexil::makeText() {
    Ref<TypedAlphabet> letters = make<TypedAlphabet>(DEFAULT_TEXT_X, top() + DEFAULT_TEXT_Y);
    letters->scaleX = letters->scaleY = 0.7;
    return letters;
}

void DialogueBoxVexil::say(const DialogueLine& line, DialogueCharacter& speaker, TypedAlphabet& letters) {
    letters.text = line.text.isEmpty() ? " " : line.text;
    // Uses the number of rows, so the text must be set before. Up to two rows stay in place, three
    // are raised by one step and four or more by two.
    letters.y = top() + DEFAULT_TEXT_Y - LONG_TEXT_ADD * std::clamp(letters.rows - 2, 0, 2);
    letters.sound = line.sound.trim().isEmpty() ? "dialogue" : line.sound;
    speaker.playAnim(line.expression);
    speaker.setPace(line.speed);
}

// ---- line by line ----

// Scripts that read the line see what is shown.
static void complete(DialogueLine& line) {
    if (line.text.isEmpty()) line.text = " ";
    if (line["boxState"].isNull()) line.boxState = "normal";
    // A missing speed or one written as text becomes 0.05.
    if (!line["speed"].isNumber()) line.speed = 0.05;
}

int DialogueBoxVexil::speakerOf(const DialogueLine& line) const {
    for (int i = 0; i < arrayCharacters.length; ++i)
        if (arrayCharacters[i]->curCharacter == line.portrait) return i;
    // A line whose portrait matches no name goes to the first one.
    return 0;
}

void DialogueBoxVexil::startNextDialog() {
    DialogueLine line = dialogueList.dialogue[currentText];
    if (line.isNull()) return;
    complete(line);
    const int speaker = speakerOf(line);
    const Ref<DialogueCharacter> portrait = arrayCharacters[speaker];
    // An unknown kind of bubble becomes the first of the list.
    const String type = textBoxTypes.contains(line.boxState) ? line.boxState : textBoxTypes[0];
    const bool isNew = speaker != lastCharacter;
    // The opening plays for a new speaker. The same speaker in another mood changes the bubble
    // directly, and with nothing changed it is left alone.
    if (isNew || type != lastBoxType) showBubble(box, *portrait, type, isNew);
    lastCharacter = speaker;
    lastBoxType = type;

    say(line, *portrait, *daText);
    // Now counts the lines begun: while the last of three is shown it is 3, which takeAccept
    // compares with the length to close.
    ++currentText;
    nextDialogueThing();
}

void DialogueBoxVexil::takeAccept() {
    if (!daText->finishedText) {
        daText->finishText();
        skipDialogueThing();
    } else if (currentText >= dialogueList.dialogue.length) {
        close();
    } else {
        startNextDialog();
    }
    FlxG::sound->play(Paths::sound(closeSound), closeVolume);
}

// The animation without the opening's ending.
static String restingName(FlxSprite& bubble) {
    const String name = bubble.animation->name;
    // "angryOpen" loses four letters and becomes "angry". The size of the array is 5, as it counts
    // the closing zero.
    return name.endsWith(OPENING) ? name.substr(0, name.length - int(sizeof OPENING - 1)) : name;
}

void DialogueBoxVexil::play(double elapsed) {
    constexpr double VEIL = 0.5;
    bgFade->alpha = std::min(bgFade->alpha + 0.5 * elapsed, VEIL);
    if (PlayerSettings::firstControls()->ACCEPT) takeAccept();
    else if (const Ref<DialogueCharacter> speaker = arrayCharacters[lastCharacter]) speaker->follow(*daText);
    // The key may have closed the talk in this very frame. The text is gone then, and the bubble
    // has to play its opening backwards undisturbed.
    if (dialogueEnded) return;
    if (box->animation->finished) {
        box->animation->play(restingName(*box), true);
        updateBoxOffsets(box);
    }
    movePortraits(elapsed);
}

// Goes at most `way` towards the goal and stops on it: from 10 to 25 in steps of 6 gives 16, 22
// and 25. `way` must not be negative, or the clamp's limits would be reversed.
static double approach(double from, double to, double way) { return from + std::clamp(to - from, -way, way); }

void DialogueBoxVexil::movePortraits(double elapsed) {
    const double way = scrollSpeed * elapsed;
    for (int i = 0; i < arrayCharacters.length; ++i) {
        const Ref<DialogueCharacter> portrait = arrayCharacters[i];
        const bool speaks = i == lastCharacter;
        const double place = portrait->startingPos;
        if (portrait->isAt("center"))
            portrait->y = approach(portrait->y, speaks ? place : place + FlxG::height, way);
        else if (portrait->isAt("left"))
            portrait->x = approach(portrait->x, speaks ? place : place + offsetPos, way);
        else if (portrait->isAt("right"))
            portrait->x = approach(portrait->x, speaks ? place : place - offsetPos, way);
        portrait->alpha = std::max(portrait->alpha + (speaks ? 3 : -3) * elapsed, CoolUtil::ALMOST_INVISIBLE);
    }
}

// ---- the end ----

void DialogueBoxVexil::close() {
    dialogueEnded = true;
    // Plays the opening backwards. The resting name is taken first, as a bubble that is still
    // opening already has the ending.
    box->animation->play(restingName(*box) + OPENING, true, true);
    updateBoxOffsets(box);
    // The member becomes null before the text is destroyed, so nothing reaches it through `daText`
    // afterwards.
    takeAway(std::exchange(daText, nullptr));
    // The callback holds its own reference to the sound, so stopping it doesn't depend on this
    // object. In a song without own music, the song's music is left as it is.
    if (ownMusic) ownMusic->fadeOut(1, 0, [music = ownMusic] { music->stop(); });
    else if (!duringSong && FlxG::sound->music) FlxG::sound->music->fadeOut(1, 0);
}

void DialogueBoxVexil::takeAway(Ref<FlxSprite> part) {
    remove(part, true);
    part->destroy();
}

void DialogueBoxVexil::leave(double elapsed) {
    // Played backwards, the animation is over at frame 0. A bubble without an animation goes at
    // once, or the talk would wait for it without end.
    if (box && (!box->animation->curAnim || box->animation->curAnim->curFrame <= 0))
        takeAway(std::exchange(box, nullptr));
    // From 0.5 at 0.5 a second, the veil takes one second to vanish.
    if (bgFade && (bgFade->alpha -= 0.5 * elapsed) <= 0) takeAway(std::exchange(bgFade, nullptr));

    const double way = scrollSpeed * elapsed;
    for (const Ref<DialogueCharacter>& portrait : arrayCharacters) {
        if (portrait->isAt("center")) portrait->y += way;
        if (portrait->isAt("left")) portrait->x -= way;
        if (portrait->isAt("right")) portrait->x += way;
        portrait->alpha -= 10 * elapsed;
    }
    // Waits for both the bubble and the veil; the portraits keep moving out meanwhile and are
    // destroyed afterwards.
    if (box || bgFade) return;
    while (arrayCharacters.length > 0) takeAway(arrayCharacters.pop());
    finishThing();
    kill();
}

void DialogueBoxVexil::update(double elapsed) {
    // The flag is cleared as it is read, so one frame passes in which the parts are updated but
    // the accept key isn't looked at.
    if (std::exchange(ignoreThisFrame, false)) return FlxTypedSpriteGroup::update(elapsed);
    if (dialogueEnded) leave(elapsed);
    else play(elapsed);
    FlxTypedSpriteGroup::update(elapsed);
}
