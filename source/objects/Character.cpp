/*
 * Turns a character's record into a sprite and decides from frame to frame which animation it
 * shows. The constructors load the record, then work out the way of dancing and take up the first
 * dance. Changes of animation go through playAnim(), which also moves the sprite by the
 * animation's offset; dance() gets there unless debugMode, skipDance or specialAnim forbids it.
 * update() ends special animations, fires shots and returns opponents to dancing before the
 * engine's own update runs.
 */
#include "objects/Character.h"

#include "animateatlas/AtlasFrameMaker.h"
#include "objects/props/TankmenBG.h"
#include "platform/files/files.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"
#include "song/Song.h"
#include "song/chart.h"

#include <algorithm>
#include <cmath>

namespace files = platform::files;

// ---- the file ----

CharacterDefinition Character::fileOf(const String& character) {
    std::vector<String> places;
    if (const String file = "characters/" + character + ".json"; files::isContained(file.view()))
        places = {Paths::modFolders(file), "assets/" + file};
    else trace("A character can't be called " + character);
    places.push_back("assets/characters/" + DEFAULT_CHARACTER + ".json");

    for (const String& place : places) {
        if (!files::exists(place.view())) continue;
        const CharacterDefinition file{readRecord(place)};
        if (file.isNull()) continue;
        if (!file["image"].isText()) {
            trace(place + " names no image");
            continue;
        }
        if (place == places.back() && character != DEFAULT_CHARACTER)
            trace("There is no character " + character + ": " + DEFAULT_CHARACTER + " stands in");
        return file;
    }
    trace("There is no character " + character + ", nor one to stand in for it");
    return {};
}

Character::Character(const CharacterDefinition& file, bool isPlayer) : isPlayer(isPlayer) {
    load(file);
    recalculateDanceIdle();
    dance();
    // load() overwrites flipX with the file's value, so the mirroring for a player has to come
    // after it.
    if (isPlayer) flipX = !flipX;
}

Character::Character(double x, double y, String character, bool isPlayer)
    : Character(fileOf(character.isNull() ? "bf" : character), isPlayer) {
    setPosition(x, y);
    curCharacter = character.isNull() ? "bf" : character;
    if (curCharacter == "pico-speaker") {
        skipDance = true;
        loadMappedAnims();
        playAnim("shoot1");
    }
}

void Character::load(const CharacterDefinition& file) {
    imageFile = file.image;
    if (!imageFile.isNull())
        if (const Ref<FlxFramesCollection> found = findFrames(imageFile)) frames = found;
    if (file.scale != 1) {
        jsonScale = file.scale;
        scale.set(jsonScale, jsonScale);
        updateHitbox();
    }
    positionArray = pairOf(file["position"]);
    cameraPosition = pairOf(file["camera_position"]);
    healthIcon = file.healthicon;
    noteSkin = file.noteSkin;
    hasVictory = file.hasVictory;
    singDuration = file.sing_duration;
    flipX = originalFlipX = file.flip_x;
    noAntialiasing = file.no_antialiasing;
    antialiasing = ClientPrefs::globalAntialiasing && !noAntialiasing;
    const Array<int> colour = numbersOf<int>(file["healthbar_colors"]);
    if (colour.length > 2) healthColorArray = colour;

    animationsArray = file.animations;
    for (const CharacterAnimation& entry : animationsArray)
        if (!entry.isNull()) addAnimation(entry);
    if (animationsArray.length == 0) quickAnimAdd("idle", "BF idle dance");
    for (const char* miss : {"singLEFTmiss", "singDOWNmiss", "singUPmiss", "singRIGHTmiss"})
        hasMissAnimations |= animOffsets.exists(miss);
}

Ref<FlxFramesCollection> Character::findFrames(const String& image) {
    if (Paths::finds("images/" + image + "/Animation.json", "TEXT"))
        return animateatlas::AtlasFrameMaker::construct(image);
    if (Paths::finds("images/" + image + ".txt", "TEXT")) return Paths::getPackerAtlas(image);
    return Paths::getSparrowAtlas(image);
}

void Character::addAnimation(CharacterAnimation entry) {
    if (entry["hookToSongSpeed"].isNull()) entry.hookToSongSpeed = false;
    double rate = entry.fps;
    // At a playbackRate of 1.3, 24 frames a second become 31.2 and are cut to 31.
    if (entry.hookToSongSpeed) rate = std::trunc(rate * PlaySession::playbackRate);

    if (entry.indices.length == 0) animation->addByPrefix(entry.anim, entry.name, rate, entry.loop);
    else animation->addByIndices(entry.anim, entry.name, entry.indices, "", rate, entry.loop);
    const Array<double> offsets = pairOf(entry["offsets"]);
    if (entry.offsets.length > 1) addOffset(entry.anim, offsets[0], offsets[1]);
}

void Character::addOffset(String name, double x, double y) { animOffsets.set(name, {x, y}); }

void Character::quickAnimAdd(String name, String prefix) { animation->addByPrefix(name, prefix, 24, false); }

// ---- animations ----

void Character::playAnim(String animName, bool force, bool reversed, int frame) {
    specialAnim = false;
    animation->play(animName, force, reversed, frame);
    // The old picture goes on at its old place when there is no such animation.
    if (animation->exists(animName)) {
        // An animation without an offset is put at 0, 0, or it would keep the shift of the one
        // before.
        const Array<double> place = animOffsets[animName];
        offset.set(place.isNull() ? 0 : place[0], place.isNull() ? 0 : place[1]);
    }

    // The girlfriend goes on dancing from the side on which she sang.
    if (!curCharacter.startsWith("gf")) return;
    // dance() flips `danced` before it chooses, so true after singLEFT makes danceLeft the next
    // one, and false after singRIGHT makes it danceRight.
    if (animName == "singLEFT") danced = true;
    else if (animName == "singRIGHT") danced = false;
    else if (animName == "singUP" || animName == "singDOWN") danced = !danced;
}

void Character::dance() {
    if (debugMode || skipDance || specialAnim) return;
    if (danceIdle) {
        danced = !danced;
        playAnim((danced ? "danceRight" : "danceLeft") + idleSuffix);
    } else if (animation->exists("idle" + idleSuffix)) {
        playAnim("idle" + idleSuffix);
    }
}

void Character::danceOnBeat(int beat, int slowness) {
    // Every 2 beats with a slowness of 2 lets beats 0, 4 and 8 through. An interval of 0 is
    // refused below before the remainder is taken, which would divide by it.
    const int interval = danceEveryNumBeats * slowness;
    const Ref<FlxAnimation> shown = animation->curAnim;
    if (stunned || interval <= 0 || beat % interval != 0 || !shown || shown->name.startsWith("sing")) return;
    dance();
}

void Character::recalculateDanceIdle() {
    const bool before = danceIdle;
    danceIdle = animation->exists("danceLeft" + idleSuffix) && animation->exists("danceRight" + idleSuffix);
    // The first call sets the pace outright; later ones change it only when the kind of dance
    // changes. Gaining both sides halves it, losing them doubles it: 2 becomes 1, 3 becomes 1.5
    // and is rounded to 2, and 1 stays 1, the least allowed.
    if (settingCharacterUp) danceEveryNumBeats = danceIdle ? 1 : 2;
    else if (danceIdle != before)
        danceEveryNumBeats =
            wholeNumber(std::floor(std::max(danceEveryNumBeats * (danceIdle ? 0.5 : 2), 1.0) + 0.5));
    settingCharacterUp = false;
}

Ref<FlxPoint> Character::cameraAim(bool asPlayer) const {
    Ref<FlxPoint> aim = getMidpoint();
    // The sideways camera offset is mirrored for the player: with the midpoint at 900 and an
    // offset of 20, the player's aim is 780 and the opponent's 1070.
    aim->set(asPlayer ? aim->x - 100 - cameraPosition[0] : aim->x + 150 + cameraPosition[0],
             aim->y - 100 + cameraPosition[1]);
    return aim;
}

// ---- every frame ----

void Character::update(double elapsed) {
    if (!debugMode && animation->curAnim) {
        endSpecialAnimation(elapsed);
        if (curCharacter == "pico-speaker") fireShots();
        // Players are left out because Boyfriend counts holdTimer itself; counting here too would
        // double it.
        if (!isPlayer) returnToDance(elapsed);
        if (animation->finished && animation->exists(animation->name + "-loop"))
            playAnim(animation->name + "-loop");
    }
    FlxSprite::update(elapsed);
}

void Character::endSpecialAnimation(double elapsed) {
    bool isOver = specialAnim && animation->finished;
    // While heyTimer runs, a finished special animation isn't ended. When it runs out, the verdict
    // is made anew: "hey" ends only if it is special, "cheer" in either case.
    if (heyTimer > 0) {
        heyTimer -= elapsed * PlaySession::playbackRate;
        if (heyTimer > 0) return;
        heyTimer = 0;
        isOver = (specialAnim && animation->name == "hey") || animation->name == "cheer";
    }
    if (!isOver) return;
    // Cleared first, as dance() refuses while it is set.
    specialAnim = false;
    dance();
}

// Notes last a number of steps; a pose stays a little longer than that.
bool Character::hasHeldPose() const {
    // A stepCrochet of 150 and a singDuration of 4 give 150 * 0.0011 * 4 = 0.66 seconds at pitch
    // 1, and 0.33 at pitch 2.
    const double pitch = FlxG::sound->music ? FlxG::sound->music->pitch : 1;
    return holdTimer >= Conductor::stepCrochet * 0.0011 / pitch * singDuration;
}

void Character::returnToDance(double elapsed) {
    if (animation->name.startsWith("sing")) holdTimer += elapsed;
    if (!hasHeldPose()) return;
    dance();
    holdTimer = 0;
}

void Character::destroy() {
    FlxSprite::destroy();
    colorTween = nullptr;
}

// ---- the one with the guns ----

void Character::loadMappedAnims() {
    try {
        const String song = PlaySession::SONG.isNull() ? "" : PlaySession::SONG.song;
        const ChartData chart{Song::read("picospeaker", song)};
        for (const ChartSection& section : chart.notes)
            for (const ChartNote& note : section.sectionNotes) animationNotes.push(note);
    } catch (const Error& error) {
        trace(curCharacter + " has nothing to shoot at: " + error.what());
    }
    TankmenBG::animationNotes = animationNotes;
    // fireShots() looks at the first note alone, so the notes must be in order of time.
    animationNotes.sort(
        [this](const Value& a, const Value& b) { return sortAnims(a.to<Array<>>(), b.to<Array<>>()); });
}

int Character::sortAnims(Array<> a, Array<> b) const {
    const double first = a[0].toFloat(), second = b[0].toFloat();
    return first < second ? -1 : first > second ? 1 : 0;
}

void Character::fireShots() {
    // At most one shot goes off in a frame; others that are due follow in the next ones. Lanes up
    // to 2 give shoot1 or shoot2, higher ones shoot3 or shoot4.
    if (animationNotes.length > 0 && Conductor::songPosition > animationNotes[0].to<Array<>>()[0].toFloat()) {
        const bool isRight = animationNotes.shift().to<Array<>>()[1].toFloat() > 2;
        playAnim("shoot"_s + ((isRight ? 3 : 1) + FlxG::random->int_(0, 1)), true);
    }
    // A finished shot starts again three frames before its end: with 10 frames it repeats 7 to 9
    // until the next note.
    if (animation->finished) playAnim(animation->name, false, false, animation->curAnim->numFrames - 3);
}
