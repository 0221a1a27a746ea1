#include "runtime/saves.h"

#include "platform/files/door.h"
#include "platform/files/files.h"
#include "platform/files/lasting.h"
#include "platform/host.h"
#include "platform/log.h"
#include "runtime/error.h"
#include "runtime/script_call.h"
#include "runtime/script_rights.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <vector>

namespace files = platform::files;
namespace lasting = platform::files::lasting;

namespace {

struct KeptField {
    Name name;
    Value usual; // whose kind it has
    bool rises;  // its entries, which are numbers
};

struct Slot {
    Record data; // of all who have opened it
    bool isMarked = false;
    bool hasFailed = false;  // and waits for the next writing
    bool isOfGame = false;   // opened by the game itself
    bool isHidden = false;   // from scripts
    bool isUnknown = false;  // the file is there but can't be opened: nobody may write over it
    bool isTooLarge = false; // for what the slots of scripts may hold
    size_t size = 0;         // of the file
    std::vector<KeptField> kept;
};

std::map<std::string, Slot>& slots() {
    static auto& all = *new std::map<std::string, Slot>; // outlives everything: written last of all
    return all;
}

std::string news; // for the player
bool isTold = false;

} // namespace

// ---- names ----

String saves::validName(const String& text) {
    std::string name;
    const String trimmed = text.trim();
    for (const char c : trimmed.view())
        if ((unsigned char)c >= 32 && c != 127 &&
            std::string_view("/\\:*?\"<>|").find(c) == std::string_view::npos)
            name += c;
    const bool isOnlyPoints = name.find_first_not_of('.') == std::string::npos; // "..", or nothing at all
    return isOnlyPoints ? "save" : name;
}

std::string saves::fileOf(const String& name, const String& path) {
    const std::string root = platform::host().saveFolder() + "/";
    std::string folder, joined;
    if (!path.isNull())
        for (const String& piece : path.replace("\\", "/").split("/"))
            if (!piece.trim().isEmpty()) {
                folder += validName(piece).std() + "/";
                joined += validName(piece).std() + "~";
            }
    const std::string file = root + folder + validName(name).std();
    const auto open = slots().find(file);
    const bool isShared = open != slots().end() && open->second.isOfGame && !open->second.isHidden;
    if (!ScriptRights::areLimited() || isShared || folder == folderOfScripts + "/") return file;
    // Without folders of their own, so that no slot stands where another one needs a folder.
    return root + folderOfScripts + "/" + joined + validName(name).std();
}

// ---- reading ----

static void tell(const std::string& text) {
    platform::log(text);
    platform::host().alert(text, "Saved data");
}

static Record formerVersion(const std::string& file) {
    try {
        return saves::decode(files::read(lasting::formerVersion(file)));
    } catch (const std::exception&) { // there is none
        return {};
    }
}

// Under a name of its own, for somebody who can mend it.
static void putAside(const std::string& file, const std::string& text) {
    std::string aside = file + ".broken";
    for (int number = 2; files::exists(aside) && number < 10; ++number)
        aside = file + ".broken-" + std::to_string(number);
    try {
        files::write(aside, text);
    } catch (const files::Error& error) {
        platform::log(error.what());
    }
    lasting::keepFormer(file);
}

// What only the version before has, down to single entries of maps.
static void fillUp(Record data, const Record& former) {
    for (const String& name : former.fields()) {
        if (!data.has(name)) data.set(name, former[name]);
        Map<String> entries = data[name].to<Map<String>>(), formerEntries = former[name].to<Map<String>>();
        if (entries.isNull() || formerEntries.isNull()) continue;
        for (const String& key : formerEntries.keys())
            if (!entries.exists(key)) entries.set(key, formerEntries[key]);
    }
}

static std::string describeLoss(const Array<String>& lost, const Record& former) {
    if (lost.length) return "These entries are lost: " + lost.join(", ").std();
    if (former.fields().length) return "What could not be read comes from the version before.";
    return "What could not be read is lost: there is no version before.";
}

static Record restore(const std::string& file, const std::string& text, const char* problem) {
    constexpr size_t LONGEST = 64 << 20; // twice what is ever written: the rest is none of ours
    Array<String> lost;
    Record data = saves::salvage(text.substr(0, LONGEST), lost);
    const Record former = formerVersion(file);
    for (const String& name : former.fields()) lost.remove(name);
    fillUp(data, former);
    putAside(file, text);
    tell("The file " + file + " is damaged (" + problem + "). " + describeLoss(lost, former) +
         " The damaged file lies beside it.");
    return data;
}

static void load(const std::string& file, Slot& slot) {
    static std::set<std::string> cleaned;
    if (const std::string folder = file.substr(0, file.rfind('/')); cleaned.insert(folder).second)
        lasting::cleanUp(folder);
    try {
        const std::string text = lasting::read(file);
        if (!files::exists(file)) return;
        slot.size = text.size();
        try {
            slot.data = saves::decode(text);
        } catch (const std::exception& error) {
            slot.data = restore(file, text, error.what());
            slot.isMarked = true;
        }
    } catch (const files::Error& error) {
        slot.isUnknown = true;
        slot.data = formerVersion(file);
        tell(std::string("The saved data can't be opened: ") + error.what());
    }
}

static size_t countSlotsOfScripts() {
    return std::ranges::count_if(slots(), [](const auto& entry) { return !entry.second.isOfGame; });
}

Record saves::open(const std::string& file) {
    constexpr size_t MOST_OF_SCRIPTS = 1000;
    const bool isOfGame = !ScriptRights::areLimited();
    const GameRights rights;
    auto place = slots().find(file);
    if (place == slots().end()) {
        if (!isOfGame && countSlotsOfScripts() >= MOST_OF_SCRIPTS) raise("There are too many save slots");
        place = slots().try_emplace(file).first;
        load(file, place->second);
    }
    place->second.isOfGame |= isOfGame;
    return place->second.data;
}

Record saves::join(const std::string& file, const Record& data) {
    Record shared = open(file);
    if (data == shared) return shared;
    for (const String& name : data.fields()) shared.set(name, data[name]);
    return shared;
}

// ---- what scripts can't take away ----

static bool isOfKind(const Value& value, const Value& usual) {
    const auto isNumber = [](const Value& v) { return v.isNumber() || v.kind() == Value::Kind::Bool; };
    if (isNumber(usual)) return isNumber(value) && std::isfinite(value.toFloat());
    return usual.isText() ? value.isText() : value.kind() == usual.kind();
}

void saves::keep(const std::string& file, Name field, const Value& usual, bool rises) {
    const Record data = open(file);
    slots()[file].kept.push_back({field, usual, rises});
    // No entry ever leaves these: one that only the version before has was damaged since.
    if (rises && isOfKind(data[field], usual)) fillUp(data, {{field, formerVersion(file)[field]}});
}

void saves::hide(const std::string& file) { slots()[file].isHidden = true; }

static void keepEntries(Map<String> entries, const Map<String>& former) {
    for (const String& name : former.keys()) {
        const bool isKept = entries.exists(name) && entries[name].toFloat() >= former[name].toFloat();
        if (!isKept) entries.set(name, former[name]);
    }
}

// So that none takes the room of the others in the file.
static bool isTooLarge(const Value& value) {
    constexpr size_t MOST = 4 << 20;
    bool isTooLong = false;
    saves::encode({{"value", value}}, MOST, &isTooLong);
    return isTooLong;
}

static void keepFields(Slot& slot, const Record& before) {
    for (const auto& [field, usual, rises] : slot.kept) {
        const Value old = before[field];
        const bool hasOld = isOfKind(old, usual);
        if (isOfKind(slot.data[field], usual) && !(rises && isTooLarge(slot.data[field]))) {
            if (rises && hasOld) keepEntries(slot.data[field].to<Map<String>>(), old.to<Map<String>>());
        } else if (hasOld) {
            slot.data.set(field, old);
        } else {
            slot.data.remove(field);
        }
    }
}

// ---- writing ----

bool saves::mark(const std::string& file) {
    open(file);
    Slot& slot = slots()[file];
    slot.isMarked = true;
    return !slot.hasFailed;
}

bool saves::erase(const std::string& file) {
    Record data = open(file);
    Slot& slot = slots()[file];
    if (slot.isOfGame && ScriptRights::areLimited()) return false;
    const GameRights rights;
    for (const String& name : data.fields()) data.remove(name);
    slot.isMarked = slot.hasFailed = false;
    slot.size = 0;
    lasting::finish();
    try {
        for (const std::string& version : {file, lasting::formerVersion(file)})
            if (files::exists(version)) files::remove(version);
        lasting::read(file);
    } catch (const files::Error& error) {
        platform::log(error.what());
    }
    return true;
}

static Record readKnown(const std::string& file) {
    try {
        return saves::decode(lasting::known(file));
    } catch (const std::exception&) { // there was none, or a damaged one
        return {};
    }
}

// What another copy of the game, or somebody else, has put in the place of what was read or written here.
static void takeIn(const std::string& file, Slot& slot, const Record& before) {
    const std::string text = lasting::read(file);
    slot.isUnknown = false;
    if (!files::exists(file)) return;
    try {
        saves::merge(slot.data, before, saves::decode(text));
    } catch (const std::exception& error) {
        platform::log(file + " was damaged (" + error.what() + ") and is written anew");
        putAside(file, text);
    }
}

// The kept fields first: scripts may put so much beside them that not all of it is saved.
static Record inOrder(const Slot& slot) {
    Record ordered;
    for (const KeptField& field : slot.kept)
        if (slot.data.has(field.name)) ordered.set(field.name, slot.data[field.name]);
    for (const String& name : slot.data.fields())
        if (!ordered.has(name)) ordered.set(name, slot.data[name]);
    return ordered;
}

// Each slot of a script may hold a little; more comes from what all of them share.
static std::string encodeForScript(Slot& slot) {
    constexpr size_t LITTLE = 256 << 10, SHARED = 64 << 20;
    size_t most = SHARED;
    for (const auto& [file, other] : slots())
        if (!other.isOfGame && &other != &slot) most -= std::min(most, other.size);
    if (slot.isTooLarge) most = 0; // nor is it measured again and again
    std::string text = saves::encode(slot.data, std::max(most, LITTLE), &slot.isTooLarge);
    if (slot.isTooLarge) raise("there is too much in the slots of scripts");
    const ScriptRights rights(ScriptRights::Of::Script);
    files::needRoomToWrite(text.size(), platform::host().saveFolder());
    files::giveRoom(slot.size);
    return text;
}

static void write(const std::string& file, Slot& slot) {
    const bool isChanged = slot.isUnknown || lasting::wasChangedByOthers(file);
    const bool hasBefore = !slot.isUnknown && (isChanged || !slot.kept.empty());
    const Record before = hasBefore ? readKnown(file) : Record();
    keepFields(slot, before);
    if (isChanged) takeIn(file, slot, before);
    std::string text = slot.isOfGame ? saves::encode(inOrder(slot)) : encodeForScript(slot);
    slot.size = text.size();
    lasting::write(file, std::move(text));
}

static void noteFailure(Slot& slot, const std::string& problem) {
    slot.hasFailed = true;
    if (!slot.isOfGame || std::exchange(isTold, true)) return;
    news = "Scores and settings can't be saved: " + problem +
           ". The game tries again whenever it saves something.";
}

static void noteSetbacks() {
    const bool isBusy = lasting::isBusy(); // with what may still fail
    for (const auto& [file, problem] : lasting::setbacks()) {
        const auto place = slots().find(file);
        if (place == slots().end()) continue;
        if (problem.empty()) place->second.isMarked = true;
        else noteFailure(place->second, problem);
    }
    const auto waits = [](const auto& entry) { return entry.second.isOfGame && entry.second.hasFailed; };
    if (!isBusy && std::ranges::none_of(slots(), waits)) isTold = false; // all is on the disk
}

static bool isAnyMarked() {
    return std::ranges::any_of(slots(), [](const auto& entry) { return entry.second.isMarked; });
}

static void writeSlots(bool ofGame) {
    const ScriptCall::Frame afresh; // scripts may have used up the time of this one
    for (auto& [file, slot] : slots()) {
        const bool wasTooLarge = slot.isTooLarge;
        if (slot.isOfGame != ofGame || !(slot.isMarked || (slot.hasFailed && !wasTooLarge))) continue;
        slot.isMarked = slot.hasFailed = false;
        try {
            write(file, slot);
        } catch (const std::exception& error) {
            if (!wasTooLarge) platform::log("Can't save " + file + ": " + error.what());
            noteFailure(slot, error.what());
        }
    }
}

void saves::writeMarked() {
    const GameRights rights;
    noteSetbacks();
    if (!isAnyMarked()) return;
    writeSlots(true);
    writeSlots(false);
}

std::string saves::takeNews() { return std::exchange(news, ""); }

void saves::finish() {
    constexpr int MOST_TRIES = 10; // where other copies of the game are quicker
    for (auto& [file, slot] : slots()) slot.isMarked |= slot.hasFailed;
    int tries = 0;
    do {
        writeMarked();
        lasting::finish();
        noteSetbacks();
    } while (isAnyMarked() && ++tries < MOST_TRIES);
    if (const std::string text = takeNews(); !text.empty()) tell(text);
}

void saves::closeAll() {
    finish();
    slots().clear();
}
