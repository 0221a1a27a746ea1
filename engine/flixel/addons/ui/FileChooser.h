#pragma once

#include "flixel/FlxState.h"
#include "flixel/addons/ui/FlxUI9SliceSprite.h"
#include "flixel/addons/ui/FlxUIButton.h"
#include "flixel/addons/ui/FlxUIInputText.h"
#include "platform/host.h"

namespace flixel::addons::ui {

// A file dialog inside the game, for full screen and for desktops without one. It lists folders and files of
// the wanted kind, makes folders, takes a typed name, and asks before a file is replaced.
class HIDDEN FileChooser : public FlxState {
  public:
    static void show(const platform::FileQuestion& question, bool saves);

    void update(double elapsed) override;
    void destroy() override;

  private:
    FileChooser(const platform::FileQuestion& question, bool saves);
    Ref<FlxUIButton> addButton(double x, double y, double width, const char* label,
                               void (FileChooser::*action)());
    Ref<flixel::text::FlxText> addText(double x, double y, double width);
    void open(const std::string& folder);
    void scroll(int rows);
    void clickRow(int row);
    void choose(int entry);
    void goUp();
    void makeFolder();
    void confirm();
    void forgetQuestion();
    void cancel() { end(""); }
    void end(const std::string& path);
    bool takeKey(std::string_view key);

    const platform::FileQuestion question;
    const bool saves;
    std::string folder;             // a full path
    std::vector<std::string> names; // folders with a "/" at their end
    int first = 0, chosen = -1;
    std::string mayReplace; // the path that the player was asked about
    Ref<FlxCamera> view;    // above all others
    double left, top;       // of the panel
    Array<Ref<FlxUIButton>> rows;
    Ref<flixel::text::FlxText> place, message;
    Ref<FlxUIInputText> name;
    Ref<FlxUIButton> accept;
};

} // namespace flixel::addons::ui
