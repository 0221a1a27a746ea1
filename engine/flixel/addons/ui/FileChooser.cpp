/*
 * Runs a file dialog as a game state with its own camera and hands one answer to FileDialog. open
 * reads a folder into names, and scroll shows a window of that list in a fixed set of row buttons.
 * Clicks and keys go through choose to confirm, which enters a folder, asks about replacing a file
 * or finishes through end. The selection, the typed name and the pending question depend on each
 * other, so changing the choice or the name also withdraws the question.
 */
#include "flixel/addons/ui/FileChooser.h"

#include "flixel/FlxG.h"
#include "flixel/FlxGame.h"
#include "flixel/input/FlxKeyboard.h"
#include "flixel/input/FlxMouse.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "lime/ui/FileDialog.h"
#include "platform/files/files.h"

#include <algorithm>
#include <filesystem>

namespace flixel::addons::ui {

using flixel::text::FlxText;
using flixel::ui::FONT;
using flixel::ui::Part;
using lime::ui::FileDialog;
namespace files = platform::files;

// Eleven rows of 24 make 264. The list box adds 4 for a margin of 2 above and below, so it ends at
// 308, just over the name field at 318.
static constexpr int WIDTH = 560, HEIGHT = 420, EDGE = 16, ROW = 24, ROWS = 11, LETTERS = 14;

void FileChooser::show(const platform::FileQuestion& question, bool saves) {
    FlxG::game->dialog = Ref<FileChooser>::adopt(new FileChooser(question, saves));
}

// ---- building ----

FileChooser::FileChooser(const platform::FileQuestion& question, bool saves)
    : question(question), saves(saves), left((FlxG::width - WIDTH) / 2), top((FlxG::height - HEIGHT) / 2) {
    // A camera of its own keeps the dialog apart from the game's cameras. Its half transparent
    // black background dims what lies beneath.
    view = FlxG::cameras->add(make<FlxCamera>(), false);
    view->bgColor = 0x80000000;
    camera = view;
    add(make<FlxUI9SliceSprite>(left, top, WIDTH, HEIGHT, Part::Panel));
    place = addText(EDGE, 10, WIDTH - 2 * EDGE);
    add(make<FlxUI9SliceSprite>(left + EDGE, top + 40, WIDTH - 2 * EDGE, ROWS * ROW + 4, Part::List));
    // These buttons stay for the dialog's whole life. Each callback holds the row on screen, not
    // an entry; clickRow adds first to get the entry.
    for (int i = 0; i < ROWS; ++i) {
        Ref<FlxUIButton> row = add(make<FlxUIButton>(left + EDGE + 2, top + 42 + i * ROW));
        row->label->setFormat(FONT, LETTERS, row->up_color, "left");
        row->resize(WIDTH - 2 * EDGE - 4, ROW);
        row->label->fieldWidth = 0;
        row->faces[1] = row->faces[2] = Part::RowOver;
        row->over_color = row->down_color = util::FlxColor::WHITE;
        // Long names are cut at the row's edge instead of running over the panel.
        row->label->clipRect = make<math::FlxRect>(0, 0, row->width - 8, ROW);
        row->onUp->callback = Function(this, [this, i] { clickRow(i); });
        rows.push(row);
    }
    name = add(make<FlxUIInputText>(left + EDGE, top + 318, WIDTH - 2 * EDGE, question.name, 12));
    name->broadcastToFlxUI = false;
    name->takesInstead = [this](std::string_view key) { return takeKey(key); };
    // Typing drops the selection, because confirm would otherwise enter a selected folder and
    // ignore the typed name.
    name->onChange = Function(this, [this] {
        forgetQuestion();
        chosen = -1;
        scroll(0);
    });
    message = addText(EDGE, 352, WIDTH - 2 * EDGE);
    message->color = 0xFFFFB545;
    addButton(EDGE, HEIGHT - 42, 60, "Up", &FileChooser::goUp);
    if (saves) addButton(EDGE + 70, HEIGHT - 42, 130, "New folder", &FileChooser::makeFolder);
    addButton(WIDTH - EDGE - 210, HEIGHT - 42, 100, "Cancel", &FileChooser::cancel);
    accept = addButton(WIDTH - EDGE - 100, HEIGHT - 42, 100, saves ? "Save" : "Open", &FileChooser::confirm);
    // Comes after all widgets are built, since open writes to place, message and the rows.
    open(question.folder);
    name->hasFocus = saves;
    name->selectAll();
    FlxG::mouse->visible = true;
}

Ref<FlxText> FileChooser::addText(double x, double y, double width) {
    Ref<FlxText> text = add(make<FlxText>(left + x, top + y, width, "", LETTERS));
    text->font = FONT;
    text->scrollFactor.set(0, 0);
    return text;
}

Ref<FlxUIButton> FileChooser::addButton(double x, double y, double width, const char* label,
                                        void (FileChooser::*action)()) {
    Ref<FlxUIButton> button = add(make<FlxUIButton>(left + x, top + y, label));
    button->label->setFormat(FONT, LETTERS, button->up_color, "center");
    button->resize(width, 28);
    button->onUp->callback = Function(this, [this, action] { (this->*action)(); });
    return button;
}

// ---- the list ----

void FileChooser::open(const std::string& path) {
    // Two lists, so that folders stand before files.
    std::vector<std::string> folders, others;
    try {
        const std::string full = files::fullPath(path);
        for (const std::string& entry : files::list(full)) {
            if (entry.starts_with('.')) continue;
            // The slash is the mark by which clickRow, choose and confirm tell folders from files.
            if (files::isDirectory(full + "/" + entry)) folders.push_back(entry + "/");
            else if (question.ending.empty() || entry.ends_with("." + question.ending))
                others.push_back(entry);
        }
        // Set only once the whole listing has succeeded. After an error the old folder and names
        // stay in use and only the message changes.
        folder = full;
    } catch (const files::Error& error) {
        message->text = error.what();
        return;
    }
    names = folders;
    names.insert(names.end(), others.begin(), others.end());
    chosen = -1;
    // One line; of a long path the end counts.
    String end = folder;
    // A height over 30 means that the text has wrapped. Characters are taken from the front until
    // it fits: "/games/mods" is first tried as "…games/mods".
    for (place->text = end; place->height > 30; place->text = "…" + end)
        end = end.substr(1);
    first = 0;
    scroll(0);
}

void FileChooser::scroll(int change) {
    // With 20 names, first can go from 0 to 9. The inner max keeps the upper limit at 0 for short
    // lists, as std::clamp needs limits in order.
    first = std::clamp(first + change, 0, std::max(0, int(names.size()) - ROWS));
    for (int i = 0; i < ROWS; ++i) {
        const int entry = first + i;
        const Ref<FlxUIButton> row = rows[i];
        row->visible = entry < int(names.size());
        if (!row->visible) continue;
        row->label->text = names[std::size_t(entry)];
        row->faces[0] = entry == chosen ? Part::Selection : Part::None;
    }
}

void FileChooser::clickRow(int row) {
    const int entry = first + row;
    // A folder opens on the first click, a file is accepted on the second.
    if (entry == chosen || names[std::size_t(entry)].ends_with('/')) {
        choose(entry);
        confirm();
    } else {
        choose(entry);
    }
}

void FileChooser::choose(int entry) {
    if (names.empty()) return;
    // With nothing chosen, Up and Down both land on the first entry; at the ends of the list the
    // selection stays put.
    chosen = std::clamp(entry, 0, int(names.size()) - 1);
    forgetQuestion();
    // Choosing a folder leaves the typed name alone, so a name to save under survives the walk
    // through folders.
    if (!names[std::size_t(chosen)].ends_with('/')) name->text = names[std::size_t(chosen)];
    // Scrolls just far enough to show the entry. With first at 0, entry 12 gives a change of 2 and
    // rows 2 to 12; with first at 5, entry 3 gives -2.
    scroll(std::min(0, chosen - first) + std::max(0, chosen - first - ROWS + 1));
}

// The parent path of the root is the root itself, so there Up lists the same folder again.
void FileChooser::goUp() { open(std::filesystem::path(folder).parent_path().string()); }

void FileChooser::makeFolder() {
    const std::string wanted = name->text.trim().std();
    // A name with the wanted ending is taken for a file name still standing in the field, such as
    // "song.json" where "json" is wanted.
    if (wanted.empty() || !files::isContained(wanted) || wanted.ends_with("." + question.ending)) {
        message->text = "Type the name of the new folder first.";
        name->hasFocus = true;
        name->selectAll();
        return;
    }
    try {
        files::createFolder(folder + "/" + wanted);
        open(folder + "/" + wanted);
        // The field held the folder's name; the proposed file name returns to it.
        name->text = question.name;
    } catch (const files::Error& error) {
        message->text = error.what();
    }
}

// ---- the answer ----

void FileChooser::confirm() {
    if (chosen >= 0 && names[std::size_t(chosen)].ends_with('/'))
        return open(folder + "/" + names[std::size_t(chosen)]);
    std::string wanted = name->text.trim().std();
    if (wanted.empty()) return;
    std::string path = wanted.starts_with('/') ? wanted : folder + "/" + wanted;
    // Tested before the ending is added, so typing "maps" enters a folder of that name instead of
    // saving "maps.json".
    if (files::isDirectory(path)) return open(path);
    if (saves && !question.ending.empty() && !path.ends_with("." + question.ending))
        path += "." + question.ending;
    // Looks at the final path: "level" with the ending "json" is checked as "level.json".
    const bool exists = files::exists(path);
    if (!saves && !exists) {
        message->text = "There is no such file.";
    } else if (saves && exists && mayReplace != path) {
        // Remembers the exact path, so only a second confirm of the same one goes on to end.
        // Another folder or name brings the question again.
        mayReplace = path;
        message->text = "There is such a file already.";
        accept->label->text = "Replace";
    } else {
        end(path);
    }
}

void FileChooser::forgetQuestion() {
    mayReplace.clear();
    message->text = "";
    accept->label->text = saves ? "Save" : "Open";
}

void FileChooser::end(const std::string& path) {
    // Clearing the dialog may drop the last other reference to this object; this one keeps it
    // alive until the function returns.
    Ref<FlxState> alive = this;
    FlxG::game->dialog = nullptr;
    destroy();
    // Delivered last, when the dialog is already gone from the game. An empty path stands for
    // cancelling.
    FileDialog::deliver(path.empty() ? FileDialog::Outcome::cancelled : FileDialog::Outcome::chosen, path);
}

// True means that the key was used up here; the name field also offers its keys to this method.
bool FileChooser::takeKey(std::string_view key) {
    if (key == "ENTER") confirm();
    else if (key == "ESCAPE") cancel();
    else if (key == "UP") choose(chosen - 1);
    else if (key == "DOWN") choose(chosen + 1);
    else return false;
    return true;
}

// ---- frames ----

void FileChooser::update(double elapsed) {
    FlxState::update(elapsed);
    if (FlxG::mouse->wheel) scroll(-FlxG::mouse->wheel);
    // Returns right after a key is taken, because confirm and cancel may have destroyed the
    // dialog.
    for (const char* key : {"UP", "DOWN", "ENTER", "ESCAPE"})
        if ((*FlxG::keys->justPressed)[key] && takeKey(key)) return;
}

void FileChooser::destroy() {
    // The constructor added the camera to the global list, so it has to be taken out here.
    FlxG::cameras->remove(view);
    FlxState::destroy();
}

} // namespace flixel::addons::ui
