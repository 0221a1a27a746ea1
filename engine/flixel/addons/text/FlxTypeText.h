#pragma once

#include "flixel/sound/FlxSound.h"
#include "flixel/text/FlxText.h"

namespace flixel::addons::text {

// A line that types itself. `text` holds what is typed so far.
class FlxTypeText : public flixel::text::FlxText {
  public:
    FlxTypeText(double x = 0, double y = 0, int width = 0, String text = "", int size = 8,
                bool embeddedFont = true);

    double delay = 0.05;                          // seconds for each character
    Function completeCallback;                    // once the whole line shows, after a skip too
    Array<Ref<sound::FlxSound>> sounds = nullptr; // one of them, from its start, for each typed character

    void resetText(String text); // the line to type; nothing of it shows yet
    void start(double delay, bool forceRestart = false);
    void skip(); // shows the rest

    void update(double elapsed) override;
    void destroy() override;

  private:
    void playSound();

    String line;
    int typed = 0;
    double waited = 0;
    bool typing = false;
};

} // namespace flixel::addons::text
