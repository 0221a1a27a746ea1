/*
 * Builds the ratings of the game and counts hits. A rating's name leads to its preference and,
 * with an "s" added, to a field of the running play state, both looked up by name at run time.
 */
#include "song/Rating.h"

#include "platform/numbers.h"
#include "settings/ClientPrefs.h"
#include "song/PlaySession.h"

Rating::Rating(String name)
    : name(name), image(name), counter(name + "s"),
      hitWindow(getProperty(classFor<ClientPrefs>(), name + "Window").toInt()) {}

void Rating::increase(int amount) {
    const Ref<FlxState>& play = PlaySession::instance;
    // A play state without such a field is left as it is.
    if (!hasField(play, counter)) return;
    int count = getProperty(play, counter).toInt();
    platform::add(count, amount);
    setProperty(play, counter, count);
}

Array<Ref<Rating>> Rating::all() {
    struct {
        const char* name;
        double ratingMod;
        int score;
        bool noteSplash;
    } static constexpr rows[] = {
        {"marv", 1, 400, true},   {"sick", 1, 350, true}, {"good", 0.7, 200, false},
        {"bad", 0.4, 100, false}, {"shit", 0, 50, false},
    };
    // Each call reads the windows from the preferences anew. Conductor::judgeNote relies on the
    // order of the rows.
    Array<Ref<Rating>> ratings;
    for (auto [name, ratingMod, score, noteSplash] : rows) {
        Ref<Rating> rating = make<Rating>(name);
        rating->ratingMod = ratingMod;
        rating->score = score;
        rating->noteSplash = noteSplash;
        ratings.push(rating);
    }
    return ratings;
}
