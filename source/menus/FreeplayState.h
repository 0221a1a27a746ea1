#pragma once

#include "flixel/text/FlxText.h"
#include "objects/HealthIcon.h"
#include "screens/MusicBeatState.h"
#include "widgets/Alphabet.h"
#include "widgets/Notice.h"

// A song in the list of freeplay.
class SongMetadata : public Object {
  public:
    SongMetadata(String song, int week, String songCharacter, FlxColor color,
                 bool songCharHasVictory = false);

    String songName;
    int week; // position in WeekData.weeksList
    String songCharacter;
    bool songCharHasVictory;
    FlxColor color;
    String folder; // of the mod that it came from
};

// Every song of every week that is open, one by one.
class FreeplayState : public MusicBeatState {
  public:
    inline static int curSelected = 0;
    inline static String lastDifficultyName = "";
    inline static Ref<FlxSound> vocals, vocals2; // of the preview; they outlive the screen
    static void destroyFreeplayVocals();

    Array<Ref<SongMetadata>> songs;
    Ref<flixel::text::FlxText> selector;
    int curDifficulty = -1;
    Ref<FlxSprite> scoreBG;
    Ref<flixel::text::FlxText> scoreText, diffText;
    int lerpScore = 0; // shown
    double lerpRating = 0;
    int intendedScore = 0; // saved
    double intendedRating = 0;
    Ref<GroupOf<Alphabet>> grpSongs;
    bool curPlaying = false;
    Array<Ref<HealthIcon>> iconArray;
    Ref<FlxSprite> bg;
    FlxColor intendedColor;
    Ref<FlxTween> colorTween;
    int instPlaying = -1; // the song whose preview plays
    double holdTime = 0;  // of up or down

    void create() override;
    void update(double elapsed) override;
    void closeSubState() override;

    void addSong(String songName, int weekNum, String songCharacter, FlxColor color,
                 bool songCharHasVictory = false);
    bool weekIsLocked(const String& name);
    void changeSelection(int change = 0, bool playSound = true);
    void changeDiff(int change = 0);
    void positionHighscore();

  private:
    Ref<SongMetadata> song() const { return songs[curSelected]; }
    void findSongs();
    void addRows();
    void addScore();
    void showScore(double elapsed);
    void wakeNearIcons();
    void takeInput(double elapsed);
    void scroll(double elapsed);
    void leave();
    void open(Ref<FlxSubState> sub);
    void listen();
    void forgetPreview();
    void startPreview(double elapsed);
    void play();

    Ref<Notice> notice;
    Array<Ref<openfl::media::Sound>> preview; // instrumental and both voices
    bool previewWaits = false;                // until they are decoded
    double previewWaited = 0;
};
