/*
 * Plays a talk line by line in a box whose look and sound depend on the song. The constructor
 * builds the parts hidden or still opening; the first update starts the music and the fade. When
 * the box has opened, the first line is typed, and from then on the accept key completes a line,
 * goes to the next one or, after the last, fades everything away. The front of `dialogueList` is
 * the line on show, and the flags for opened, started, ended and ending decide what a key press or
 * a frame may do.
 */
#include "widgets/DialogueBox.h"

#include "settings/Paths.h"
#include "settings/PlayerSettings.h"
#include "song/PlaySession.h"
#include "widgets/DialogueBoxVexil.h"

struct DialogueBox::Look {
    const char *song, *sheet;
    const char* opening; // how the names of the sheet's frames begin
    int openFrame;       // the one that stays
    const char *music, *sound;
    bool showsOpponent; // else the sheet has its face
    FlxColor text = 0xFF3F2021, shadow = 0xFFD89494;
    const char* face = nullptr;
};

// Searched from the top. The row without a song matches whatever is left, so it has to stay last.
const DialogueBox::Look DialogueBox::looks[] = {
    {"senpai", "dialogueBox-pixel", "Text Box Appear", 4, "Lunchbox", nullptr, true},
    {"roses", "dialogueBox-senpaiMad", "SENPAI ANGRY IMPACT SPEECH", 4, nullptr, "ANGRY_TEXT_BOX", false},
    {"thorns", "dialogueBox-evil", "Spirit Textbox spawn", 11, "LunchboxScary", nullptr, false,
     FlxColor::WHITE, FlxColor::BLACK, "weeb/spiritFaceForward"},
    // Where a script shows the box in any other song, the music is that song's.
    {nullptr, "dialogueBox-pixel", "Text Box Appear", 4, nullptr, nullptr, true},
};

const DialogueBox::Look& DialogueBox::chooseLook() {
    const String song = PlaySession::SONG.isNull() ? "" : PlaySession::SONG.song.toLowerCase();
    for (const Look& look : looks)
        if (!look.song || song == look.song) return look;
    return looks[0];
}

// ---- building ----

DialogueBox::DialogueBox(bool, Array<String> lines)
    : dialogueList(lines.isNull() ? Array<String>() : lines), look(chooseLook()) {
    // The order of adding is the order of drawing: the fade lies behind, then the face, the
    // portraits, the box, the hand and the texts.
    bgFade = add(make<FlxSprite>(-200, -200));
    bgFade->makeGraphic(wholeNumber(FlxG::width * 1.3), wholeNumber(FlxG::height * 1.3), 0xFFB3DFD8);
    bgFade->scrollFactor.set();
    bgFade->alpha = 0;
    if (look.face) {
        Ref<FlxSprite> face =
            add(make<FlxSprite>(320, DialogueBoxVexil::top() + 170, Paths::image(look.face)));
        face->setGraphicSize(wholeNumber(face->width * PlaySession::daPixelZoom));
        face->scrollFactor.set();
    }
    addPortraits();
    addTexts();
    if (look.music) Paths::music(look.music); // read in the background until it plays
}

// At the size of the game's pixel art, or a little below.
Ref<FlxSprite> DialogueBox::addPixelArt(double x, double y, const Ref<FlxSprite>& picture) {
    picture->setPosition(x, DialogueBoxVexil::top() + y);
    picture->setGraphicSize(wholeNumber(picture->width * PlaySession::daPixelZoom * 0.9));
    // Makes `width` the scaled width, which addPortraits needs for centring.
    picture->updateHitbox();
    picture->scrollFactor.set();
    return add(picture);
}

static Ref<FlxSprite> sheet(const String& key, const char* animation, const char* prefix) {
    Ref<FlxSprite> sprite = make<FlxSprite>();
    sprite->frames = Paths::getSparrowAtlas(key);
    sprite->animation->addByPrefix(animation, prefix, 24, false);
    return sprite;
}

void DialogueBox::addPortraits() {
    portraitLeft = addPixelArt(-20, 40, sheet("weeb/senpaiPortrait", "enter", "Senpai Portrait Enter"));
    portraitRight = addPixelArt(0, 40, sheet("weeb/bfPortrait", "enter", "Boyfriend portrait enter"));
    portraitLeft->visible = portraitRight->visible = false;

    box = sheet("weeb/pixelUI/"_s + look.sheet, "normalOpen", look.opening);
    // The resting pose is a single frame of the opening, number 4 or 11 in the table.
    box->animation->addByIndices("normal", look.opening + " instance 1"_s, {look.openFrame}, "", 24);
    box->animation->play("normalOpen");
    addPixelArt(-20, 45, box);
    // The right portrait isn't centred and keeps its x of 0.
    for (const Ref<FlxSprite>& part : {box, portraitLeft}) part->x = (FlxG::width - part->width) / 2;
    handSelect = addPixelArt(1042, 590, make<FlxSprite>(0, 0, Paths::image("weeb/pixelUI/hand_textbox")));
    handSelect->visible = false;
}

void DialogueBox::addTexts() {
    const int width = wholeNumber(FlxG::width * 0.6);
    const double y = DialogueBoxVexil::top() + 500;
    // Added before the text it belongs to and 2 pixels right of and below it, so it shows as a
    // shadow.
    dropText = add(make<text::FlxText>(242, y + 2, width, "", 32));
    swagDialogue = add(make<addons::text::FlxTypeText>(240, y, width, "", 32));
    for (const Ref<text::FlxText>& letters : {dropText, Ref<text::FlxText>(swagDialogue)}) {
        letters->font = "Pixel Arial 11 Bold";
        letters->color = letters == dropText ? look.shadow : look.text;
        letters->scrollFactor.set();
    }
    swagDialogue->sounds = {FlxG::sound->load(Paths::sound("pixelText"), 0.6)};
}

// Steps as in old games.
static void inSteps(DialogueBox* box, double pause, std::function<void()> step) {
    // The step runs five times, so its size times five has to cover the whole change.
    make<FlxTimer>()->start(pause, Function(box, std::move(step)), 5);
}

void DialogueBox::appear() {
    hasAppeared = true;
    if (look.sound) FlxG::sound->play(Paths::sound(look.sound));
    if (look.music) {
        FlxG::sound->playMusic(Paths::music(look.music), 0);
        FlxG::sound->music->fadeIn(1, 0, 0.8);
    }
    // Five steps of 0.14 reach 0.7 after 4.15 seconds; the minimum keeps rounding from going
    // beyond.
    inSteps(this, 0.83, [this] { bgFade->alpha = std::min(bgFade->alpha + 0.14, 0.7); });
}

// ---- line by line ----

void DialogueBox::cleanDialog() {
    const String line = dialogueList[0];
    const Array<String> parts = line.split(":");
    // ":dad:Hello" splits into an empty part, "dad" and "Hello". A line with no second colon has
    // two parts and is shown as it is.
    const bool namesSpeaker = line.startsWith(":") && parts.length > 2;
    curCharacter = namesSpeaker ? parts[1] : String();
    // Cuts the name and its two colons by length, so further colons in the line survive:
    // ":bf:Look: there" becomes "Look: there".
    if (namesSpeaker) dialogueList.set(0, line.substr(curCharacter.length + 2).trim());
}

void DialogueBox::startDialogue() {
    // Must come first, as it takes the speaker off the text that is typed next and sets the one
    // whose portrait shows.
    cleanDialog();
    swagDialogue->resetText(dialogueList[0]);
    swagDialogue->start(0.04, true);
    // Runs when the line is fully typed. It shows the hand and lets the next key press go on
    // instead of skipping.
    swagDialogue->completeCallback = Function(this, [this] { handSelect->visible = dialogueEnded = true; });
    handSelect->visible = dialogueEnded = false;

    const bool isOpponent = curCharacter == "dad";
    // A line without a known speaker leaves the portraits as they were.
    if (isOpponent || curCharacter == "bf") {
        const Ref<FlxSprite> speaker = isOpponent ? portraitLeft : portraitRight;
        // Tested before visibility changes, so a portrait already on show doesn't enter again for
        // a second line by the same speaker.
        if (!speaker->visible) speaker->animation->play("enter", true);
        portraitLeft->visible = isOpponent && look.showsOpponent;
        portraitRight->visible = !isOpponent;
    }
    nextDialogueThing();
}

void DialogueBox::takeAccept() {
    // Ignores the key until the first line has begun and again once the fade has, so the end can't
    // be started twice.
    if (!dialogueStarted || isEnding) return;
    FlxG::sound->play(Paths::sound("clickText"), 0.8);
    if (!dialogueEnded) {
        swagDialogue->skip();
        // The line stays where it is; the next press moves on.
        skipDialogueThing();
    } else if (dialogueList.length > 1) {
        // Drops the line just read. The last line is not dropped, so the list doesn't become empty
        // during the talk.
        dialogueList.shift();
        startDialogue();
    } else {
        fadeAway();
    }
}

void DialogueBox::fadeAway() {
    isEnding = true;
    if (look.music && FlxG::sound->music) FlxG::sound->music->fadeOut(1.5, 0);
    // Five steps of 0.2 bring a full alpha to 0 after one second, before `finish` is called at 1.5
    // seconds, when the music is silent too.
    inSteps(this, 0.2, [this] {
        portraitLeft->visible = portraitRight->visible = false;
        forEach([](Ref<FlxSprite> part) { part->alpha -= 0.2; });
    });
    make<FlxTimer>()->start(1.5, Function(this, [this] { finish(); }));
}

void DialogueBox::finish() {
    finishThing();
    kill();
}

void DialogueBox::update(double elapsed) {
    // A talk without lines ends at once, before any sound or fade begins.
    if (!hasAppeared && dialogueList.length == 0) return finish();
    if (!hasAppeared) appear();
    if (!dialogueOpened && (!box->animation->curAnim || box->animation->finished)) { // or it has no sheet
        box->animation->play("normal");
        dialogueOpened = true;
    }
    if (dialogueOpened && !dialogueStarted) {
        startDialogue();
        dialogueStarted = true;
    }
    if (PlayerSettings::firstControls()->ACCEPT) takeAccept();
    FlxTypedSpriteGroup::update(elapsed);
    // Copied after the group's update, in which the typed text grows, so the shadow isn't a letter
    // behind.
    dropText->text = swagDialogue->text;
}
