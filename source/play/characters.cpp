/*
 * Creates the characters of a song, places them, and prepares others to be swapped in later.
 * createCharacters() makes the ones on stage at the start, while addCharacterToList() fills the
 * maps of waiting ones through waitFor(). Both use startCharacterPos() for the place and start the
 * character's script. With ClientPrefs::optimization the groups are not added to the state, yet
 * the characters still exist for other code to use.
 */
#include "play/PlayState.h"
#include "play/stages/built_in_stages.h"
#include "settings/ClientPrefs.h"

String PlayState::chooseGirlfriend() {
    if (String named = PlaySession::SONG.gfVersion; !named.isEmpty()) return named;
    String version = songName() == "stress" ? "pico-speaker" : stageNamed(PlaySession::curStage).girlfriend;
    // The choice is written into the song, so the next call finds it as a named version and gives
    // the same answer.
    PlaySession::SONG.set("gfVersion", version);
    return version;
}

void PlayState::addCharacterGroups() {
    if (ClientPrefs::optimization) return;
    // What is added later is drawn on top: the girlfriend at the back, then the stage's middle,
    // the opponent and the boyfriend.
    add(gfGroup);
    shownStage().buildMiddle(*this);
    add(dadGroup);
    add(boyfriendGroup);
}

void PlayState::createCharacters(bool withGirlfriend) {
    auto bring = [&](const Ref<Character>& character, const Ref<FlxSpriteGroup>& group) {
        if (!ClientPrefs::optimization) group->add(Ref<FlxSprite>(character));
        startCharacterLua(character->curCharacter);
    };
    const String girlfriend = chooseGirlfriend();
    if (withGirlfriend) {
        gf = make<Character>(0, 0, girlfriend);
        startCharacterPos(gf);
        gf->scrollFactor.set(0.95, 0.95);
        bring(gf, gfGroup);
    }
    dad = make<Character>(0, 0, PlaySession::SONG.player2);
    startCharacterPos(dad, true);
    bring(dad, dadGroup);
    boyfriend = make<Boyfriend>(0, 0, PlaySession::SONG.player1);
    startCharacterPos(boyfriend);
    // The callback uses bring(), a local, by reference, so it must run before this method returns.
    defeats.listen(boyfriend->curCharacter, [&] { bring(boyfriend, boyfriendGroup); });
    defeats.putOn(boyfriend->curCharacter);

    if (dad->curCharacter.startsWith("gf")) { // she sings herself
        // setPosition() replaces the place worked out above, including the offset from
        // positionArray. The separate girlfriend is hidden so that she is not seen twice.
        dad->setPosition(GF_X, GF_Y);
        if (gf) gf->visible = false;
    }
}

void PlayState::startCharacterPos(Ref<Character> character, bool standsForGirlfriend) {
    if (standsForGirlfriend && character->curCharacter.startsWith("gf")) {
        character->setPosition(GF_X, GF_Y);
        character->scrollFactor.set(0.95, 0.95);
        character->danceEveryNumBeats = 2;
    }
    // The offset is added to the present place, so a second call without a new position would
    // shift the character again.
    character->x += character->positionArray[0];
    character->y += character->positionArray[1];
}

template <class T> static Ref<T> waitFor(PlayState& play, Map<String, Ref<T>>& waiting,
                                         const Ref<FlxSpriteGroup>& group, const String& name,
                                         bool standsForGirlfriend = false) {
    Ref<T> character = make<T>(0, 0, name);
    waiting.set(name, character);
    group->add(Ref<FlxSprite>(character));
    play.startCharacterPos(character, standsForGirlfriend);
    // The waiting character is already in its group, so it has to be kept from view until it is
    // wanted.
    character->alpha = CoolUtil::ALMOST_INVISIBLE;
    play.startCharacterLua(character->curCharacter);
    return character;
}

void PlayState::changeDefeat() {
    defeats.putOn(boyfriend->curCharacter);
    loadDefeat();
}

void PlayState::addCharacterToList(String character, int role) {
    // Role 0 is the boyfriend, 1 the opponent, 2 the girlfriend. A name already in its map is not
    // made again, and role 2 does nothing when the song has no girlfriend.
    if (role == 0 && !boyfriendMap.exists(character))
        defeats.listen(character, [&] { waitFor(*this, boyfriendMap, boyfriendGroup, character); });
    if (role == 1 && !dadMap.exists(character)) waitFor(*this, dadMap, dadGroup, character, true);
    if (role == 2 && gf && !gfMap.exists(character))
        waitFor(*this, gfMap, gfGroup, character)->scrollFactor.set(0.95, 0.95);
}

// Below everything when the player wants no figures on the stage.
static void addBehind(PlayState& play, const Ref<FlxBasic>& group, const Ref<FlxObject>& object) {
    // Taking the group's own index moves the group up by one, so the object is drawn just beneath
    // it.
    play.insert(play.members.indexOf(group), Ref<FlxBasic>(object));
}

void PlayState::addBehindBF(Ref<FlxObject> object) { addBehind(*this, boyfriendGroup, object); }
void PlayState::addBehindDad(Ref<FlxObject> object) { addBehind(*this, dadGroup, object); }
void PlayState::addBehindGF(Ref<FlxObject> object) { addBehind(*this, gfGroup, object); }
