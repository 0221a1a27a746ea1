#pragma once

#include "prelude.h"
#include "shaders/ColorSwap.h"

// The receptor of a lane: notes glide towards it, it lights up when its key goes down and flashes on a hit.
class StrumNote : public FlxSprite {
  public:
    StrumNote(double x, double y, int leData, int player, String skin = "NOTE_assets",
              bool ignoreChartSkin = false);

    Ref<ColorSwap> colorSwap = make<ColorSwap>();
    double resetAnim = 0;  // seconds until it shows "static" again; 0: it stays as it is
    int noteData;          // lane 0 to 3
    double direction = 90; // from which its notes come, in degrees; 90: along the y axis
    bool downScroll = false;
    bool sustainReduce = true; // holds end at its middle
    int player;                // 0: the opponent's
    PROPERTY(String, texture); // name of the sheet

    void postAddedToGroup();                        // takes its place in the row
    void playAnim(String anim, bool force = false); // "static", "pressed", "confirm"
    void reloadNote();

    void update(double elapsed) override;

    String get_texture() const { return texture_; }
    String set_texture(String sheet);

  private:
    bool isFlashing() const;
    void loadPixelSheet();
    void loadSheet();

    String texture_;
};
