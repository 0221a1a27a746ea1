/*
 * Turns the texts of an event into something the characters do: cheer, play an animation, take
 * another idle or give up their place. The handlers read a character, a role or a number from the
 * text and then act on the PlayState they are given. Replacing runs from changeCharacter to the
 * shared template replace, which exchanges the reference held by PlayState and tells the scripts;
 * after that, icons and health bar colours are brought into line.
 */
#include "play/events/actions.h"
#include "play/stages/built_in_stages.h"

enum Role { PLAYER, OPPONENT, GIRLFRIEND };

static String plain(const String& value) { return value.toLowerCase().trim(); }

// ---- acting ----

static void cheerWith(const Ref<Character>& character, const char* animation, double duration) {
    character->playAnim(animation, true);
    character->specialAnim = true;
    character->heyTimer = duration;
}

static void cheerBehindPlayer(PlayState& play, double duration) {
    // Where she is the opponent, there is nobody else to cheer.
    const Ref<Character> girlfriend = play.dad->curCharacter.startsWith("gf") ? play.dad : play.gf;
    if (girlfriend) cheerWith(girlfriend, "cheer", duration);
    shownStage().cheer(play, duration);
}

void cheer(PlayState& play, const String& who, const String& seconds) {
    // A name in one list switches off the other side's cheer: "bf" gives the player's hey alone,
    // "gf" the cheer behind the player alone, and a text in neither list, such as an empty one,
    // gives both.
    static const Array<String> player = {"bf", "boyfriend", "0"}, girlfriend = {"gf", "girlfriend", "1"};
    double duration = numberIn(seconds);
    if (duration <= 0) duration = 0.6;
    if (!player.contains(plain(who))) cheerBehindPlayer(play, duration);
    if (!girlfriend.contains(plain(who))) cheerWith(play.boyfriend, "hey", duration);
}

void setGirlfriendSpeed(PlayState& play, const String& beats, const String&) {
    play.gfSpeed = std::max(1, wholeNumberIn(beats, 1));
}

// The opponent, unless a name or a number says otherwise. Null for a girlfriend who isn't there.
static Ref<Character> actor(const PlayState& play, const String& who) {
    const String name = plain(who);
    // Here 1 is the player and 2 the girlfriend, while cheer and roleIn count the player as 0, so
    // the numbers can't be shared between them.
    const int number = wholeNumberIn(name);
    if (name == "bf" || name == "boyfriend" || number == 1) return play.boyfriend;
    return name == "gf" || name == "girlfriend" || number == 2 ? play.gf : play.dad;
}

void playAnimation(PlayState& play, const String& animation, const String& who) {
    const Ref<Character> character = actor(play, who);
    if (!character) return;
    character->playAnim(animation, true);
    character->specialAnim = true;
}

void setIdleSuffix(PlayState& play, const String& who, const String& suffix) {
    const Ref<Character> character = actor(play, who);
    if (!character) return;
    character->idleSuffix = suffix;
    character->recalculateDanceIdle();
}

// ---- changing places ----

static int roleIn(const String& value) {
    const String name = plain(value);
    if (name == "gf" || name == "girlfriend") return GIRLFRIEND;
    if (name == "dad" || name == "opponent") return OPPONENT;
    // Numbers follow Role. Others pass through unchecked; changeCharacter has no case for them and
    // replaces nobody.
    return wholeNumberIn(name, PLAYER);
}

void loadCharacter(PlayState& play, const String& role, const String& name) {
    play.addCharacterToList(name, roleIn(role));
}

// Everybody stays on the stage; those who don't play are all but invisible.
template <class T> static bool replace(PlayState& play, Ref<T>& current, const Map<String, Ref<T>>& loaded,
                                       int role, const String& name) {
    struct Names {
        const char *variable, *hook;
    };
    // Indexed by role, so the order must stay that of the enum Role.
    static constexpr Names NAMES[] = {{"boyfriend", "bf"}, {"dad", "dad"}, {"gf", "gf"}};

    const bool isNew = current->curCharacter != name;
    if (isNew) {
        // Has to come before the lookup below, which expects the name in the map.
        if (!loaded.exists(name)) play.addCharacterToList(name, role);
        const double alpha = current->alpha;
        // The newcomer inherits the old alpha: if the old character stood at 0.5, it drops to
        // ALMOST_INVISIBLE and the new one ends at 0.5, whatever the hook in between has set.
        current->alpha = CoolUtil::ALMOST_INVISIBLE;
        current = loaded[name];
        play.setOnHaxes(NAMES[role].variable, current);
        play.callOnScripts("onChangeCharacter", {NAMES[role].hook});
        current->alpha = alpha;
    }
    play.setOnLuas(NAMES[role].variable + "Name"_s, current->curCharacter);
    return isNew;
}

static void replacePlayer(PlayState& play, const String& name) {
    if (!replace(play, play.boyfriend, play.boyfriendMap, PLAYER, name)) return;
    play.iconP1->changeIcon(play.boyfriend->healthIcon, play.boyfriend->hasVictory);
    play.changeDefeat();
}

static void replaceOpponent(PlayState& play, const String& name) {
    // Read before replace, which makes play.dad somebody else. The girlfriend's visibility changes
    // just when this answer does: from "dad" to "gf-x" hides her, the way back shows her.
    const bool wasGirlfriend = play.dad->curCharacter.startsWith("gf");
    if (!replace(play, play.dad, play.dadMap, OPPONENT, name)) return;
    const bool isGirlfriend = play.dad->curCharacter.startsWith("gf");
    if (play.gf && isGirlfriend != wasGirlfriend) play.gf->visible = !isGirlfriend;
    play.iconP2->changeIcon(play.dad->healthIcon, play.dad->hasVictory);
}

void changeCharacter(PlayState& play, const String& role, const String& name) {
    switch (roleIn(role)) {
    case PLAYER: replacePlayer(play, name); break;
    case OPPONENT: replaceOpponent(play, name); break;
    case GIRLFRIEND:
        if (play.gf) replace(play, play.gf, play.gfMap, GIRLFRIEND, name);
        break;
    }
    play.reloadHealthBarColors();
}
