/*
 * Reads and writes the editors' JSON files through file dialogs and guards the one record being
 * edited. That record lives in `work`, with its path and its text as last saved; "unsaved" means
 * that its present text differs. Opening goes from openFile() through leaveWork() to the editor's
 * own `show` and then beginWork(), so a failure on the way leaves the old work as it was. Saving
 * goes through saveIn(), which returns before the player has answered; what follows a save hangs
 * on the dialog's events.
 */
#include "editors/editor_files.h"

#include "flixel/input/InputFocus.h"
#include "lime/app/Application.h"
#include "lime/system/Clipboard.h"
#include "openfl/net/FileReference.h"
#include "platform/files/files.h"
#include "runtime/std/Json.h"
#include "screens/Prompt.h"
#include "settings/Paths.h"
#include "settings/content_files.h"
#include "widgets/Notice.h"

#include <cstdlib>

namespace editors {

using lime::app::Application;
using openfl::events::Event;
using openfl::net::FileFilter;
using openfl::net::FileReference;
namespace files = platform::files;

static constexpr char ENDING[] = ".json";

// The last camera is drawn over the others.
static Ref<FlxCamera> topCamera() { return FlxG::cameras->list[FlxG::cameras->list.length - 1]; }

// A state keeps one Notice, which is used again for each line. It is taken out and added at the
// end, because members added since would otherwise be drawn over it.
void tell(const String& line) {
    Ref<Notice> notice;
    for (const Ref<FlxBasic>& member : FlxG::state->members)
        if (const Ref<Notice> present = cast<Notice>(member)) notice = present;
    if (!notice) notice = make<Notice>();
    FlxG::state->remove(notice, true);
    FlxG::state->add(notice); // on top
    notice->camera = topCamera();
    notice->say(line);
}

// ---- the dialog ----

static String folderOfMod(const String& folder) {
    const String mod = Paths::currentModDirectory;
    return Paths::mods(mod.isEmpty() ? folder : mod + "/" + folder);
}

// The first of the three folders that exists is taken, the mod's own before the game's.
static String folderToOpen(const String& folder) {
    for (const String& place : {folderOfMod(folder), Paths::mods(folder), Paths::getPreloadPath(folder)})
        if (files::isDirectory(place.view())) return place;
    return ".";
}

static Ref<FileReference> askedFile(const Ref<Event>& event) { return cast<FileReference>(event->target); }

static Ref<FileReference> askAbout(const String& folder) {
    Ref<FileReference> file = make<FileReference>();
    file->folder = folder;
    return file;
}

// Without a slash lastIndexOf() gives -1, so the whole path is the name.
static String nameIn(const String& path) { return path.substr(path.lastIndexOf("/") + 1); }

static String withoutEnding(const String& name) {
    return name.endsWith(ENDING) ? name.substr(0, name.length - 5) : name;
}

String jsonText(const Record& record, const String& indent) {
    const String json = haxe::Json::stringify(record, nullptr, indent);
    std::string text;
    for (const char letter : json.view()) {
        const bool isBare = letter >= 0 && letter < ' ' && letter != '\n' && letter != '\t';
        if (!isBare) text += letter;
        else text += std::string("\\u00") + "01"[letter >> 4] + "0123456789abcdef"[letter & 15];
    }
    return text;
}

// The dialog opens in the folder of the mod, which may be new. Gives what had to be made, the innermost first.
static Array<String> createFolders(const String& place) {
    // Climbs from the folder to its parents until one exists. For "mods/a/weeks" with only "mods"
    // there, this gives "mods/a/weeks" and then "mods/a".
    Array<String> made;
    String missing = place;
    while (!missing.isEmpty() && !files::exists(missing.view())) {
        made.push(missing);
        missing = missing.substr(0, std::max(missing.lastIndexOf("/"), 0));
    }
    files::createFolder(place.view());
    return made;
}

// Counts on the innermost folder coming first, since the outer one is empty only once the inner
// one is gone. A folder that holds a file is kept.
static void removeEmpty(const Array<String>& folders) {
    for (const String& folder : folders)
        if (files::isDirectory(folder.view()) && files::list(folder.view()).empty())
            files::removeFolder(folder.view());
}

static void saveIn(String place, const Record& record, const String& proposedName, Function whenSaved) {
    Array<String> made;
    try {
        made = createFolders(place);
    } catch (const files::Error&) { // the game's folder may be read-only
        const char* home = std::getenv("HOME");
        place = home ? home : ".";
    }
    const Ref<FileReference> file = askAbout(place);
    // However the dialog ends, folders made for it go again unless something is in them. That
    // covers a cancelled save as well as one that the player put elsewhere.
    for (const char* end : {Event::COMPLETE, Event::IO_ERROR, Event::CANCEL})
        file->addEventListener(end, [made] { removeEmpty(made); });
    file->addEventListener(Event::COMPLETE, [whenSaved](Ref<Event> event) {
        tell("Saved as " + askedFile(event)->name);
        whenSaved(withoutEnding(askedFile(event)->name), askedFile(event)->__path);
    });
    file->addEventListener(Event::IO_ERROR, [](Ref<Event> event) {
        const String problem = askedFile(event)->problem;
        tell("Not saved" + (problem.isNull() ? ""_s : ": " + problem));
    });
    // The text is made now, so changes during the dialog don't get into the file.
    file->save(jsonText(record, "\t"), proposedName);
}

void saveRecord(const Record& record, const String& folder, const String& proposedName, Function whenSaved) {
    saveIn(folderOfMod(folder), record, proposedName, whenSaved);
}

// ---- work ----

static struct {
    Record record = nullptr;
    String path; // from the root on; null before there is a file
    String text; // as it was shown first or saved last
} work;

// askUnless() sets this together with mayClose, and isSaved() looks at mayClose first, so it isn't
// called while no screen has a question.
static std::function<bool()> isWorkSaved;

// The question whether the game may close is the screen's, and ends with it. So does the work.
static bool isSaved() { return !Application::current->mayClose || isWorkSaved(); }

void askUnless(std::function<bool()> check) {
    isWorkSaved = std::move(check);
    Application::current->mayClose = [] {
        // This comes before isSaved(), which compares the record as it stands at that moment.
        FlxG::focus->takeTyped();
        return isSaved() || Application::current->window->ask("What you changed isn't saved. Close the game?",
                                                              "Unsaved work");
    };
}

void beginWork(const Record& record, const String& path) {
    // With the same record the path and the saved text stay, so earlier changes still count as
    // unsaved; taking a new text here would hide them.
    if (!(record == work.record)) work = {record, path, jsonText(record)};
    askUnless([] { return jsonText(work.record) == work.text; });
}

// May return before the player has answered. Whatever depends on leaving belongs in goOn, not
// after the call.
void leaveWork(Function goOn) {
    if (isSaved()) return void(goOn());
    const Ref<Prompt> question =
        make<Prompt>("What you changed isn't saved.", 0, goOn, nullptr, false, "Leave", "Stay");
    question->camera = topCamera();
    FlxG::state->openSubState(question);
}

void openFile(const String& path, Show show) {
    const String name = withoutEnding(nameIn(path));
    Record record = nullptr;
    String place;
    // The file is read and parsed before leaveWork(), so nobody is asked to give up work for a
    // file that can't be read. The results are captured by value, since the question may be
    // answered after this function has ended.
    try {
        place = files::fullPath(path.view());
        record = haxe::Json::parse(withoutMark(files::read(path.view()))).to<Record>();
    } catch (const std::exception& error) {
        return tell(nameIn(path) + " can't be read: " + error.what());
    }
    leaveWork([=] {
        // When `show` refuses the record, beginWork() isn't reached and the old work goes on. It
        // runs after `show`, so that anything an editor fills in while showing counts as part of
        // the saved state.
        if (record.isNull() || !show(record, name)) return tell(nameIn(path) + " is no file for this editor");
        beginWork(record, place);
        trace("Successfully loaded file: " + name);
    });
}

void chooseFile(const String& folder, Show show) {
    const Ref<FileReference> file = askAbout(folderToOpen(folder));
    file->addEventListener(Event::SELECT,
                           [show](Ref<Event> event) { openFile(askedFile(event)->__path, show); });
    file->addEventListener(Event::CANCEL, [] { trace("Cancelled file loading."); });
    file->addEventListener(Event::IO_ERROR, [] {
        trace("Problem loading file");
        tell("There is no file dialog on this desktop");
    });
    file->browse({make<FileFilter>("JSON", "json")});
}

// One of the game's own files has its place in the mod.
static String folderOfWork(const String& folder) {
    if (work.path.isNull()) return folderOfMod(folder);
    const String place = work.path.substr(0, work.path.lastIndexOf("/"));
    // With the game in /game, a file in /game/assets/weeks is proposed for "weeks" in the mod. The
    // slash at the end keeps a folder such as /game/assets2 from matching.
    const std::string own = files::fullPath("assets") + "/";
    return place.startsWith(own) ? folderOfMod(place.view().substr(own.size())) : place;
}

void saveWork(const Record& file, const String& folder, const String& proposedName, Function whenSaved) {
    // The text kept for comparison is that of work.record, not of `file`, which may hold
    // additions. It is taken when the dialog opens, so a change made meanwhile still counts as
    // unsaved. `work` itself is renewed only when the save has succeeded.
    saveIn(folderOfWork(folder), file, proposedName,
           [whenSaved, saved = jsonText(work.record)](const String& name, const String& path) {
               work = {work.record, files::fullPath(path.view()), saved};
               whenSaved(name, path);
           });
}

String pathOfWork() { return work.path; }

String nameOfWork(const String& otherwise) {
    if (work.path.isNull()) return otherwise;
    // The image is compared with the one in the text last shown or saved, not with the file on the
    // disk.
    const Record before = haxe::Json::parse(work.text).to<Record>();
    return before["image"] == work.record["image"] ? nameIn(work.path) : otherwise;
}

// ---- names ----

String fileNameFor(const String& typed, const String& otherwise) {
    const String tail = typed.replace("\\", "/").trim();
    const String name = tail.substr(tail.lastIndexOf("/") + 1).trim();
    return (name.isEmpty() || name == "." || name == ".." ? otherwise : name) + ENDING;
}

String withClipboard(const String& text) {
    String start = text.isNull() ? ""_s : text;
    if (start.toLowerCase().endsWith("v")) start = start.substr(0, start.length - 1);
    // An empty clipboard may give null, which adds nothing. "abV" with a copied "x" and "y" on two
    // lines becomes "abxy".
    const Value copied = lime::system::Clipboard::get_text();
    return start + (copied.isNull() ? ""_s : copied.text().replace("\n", ""));
}

} // namespace editors
