#include "runtime/saves.h"

#include "platform/files/files.h"
#include "platform/files/lasting.h"
#include "platform/host.h"
#include "platform/log.h"
#include "runtime/script_rights.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

namespace files = platform::files;
namespace lasting = platform::files::lasting;

namespace {

struct Slot {
    Record data;      // of all who have opened it
    std::string text; // as it is on the disk, or soon will be
    bool isMarked = false;
    bool isOfGame = false;  // opened by the game itself
    bool isUnknown = false; // the file is there but can't be opened: nobody may write over it
    std::vector<std::pair<Name, bool>> kept; // with whether its entries only rise
    std::vector<std::pair<Name, String>> mayFall;
};

std::map<std::string, Slot>& slots() {
    static auto& all = *new std::map<std::string, Slot>; // outlives everything: written last of all
    return all;
}

} // namespace

// ---- names ----

String saves::validName(const String& text) {
    std::string name;
    String trimmed = text.trim();
    for (char c : trimmed.view())
        if ((unsigned char)c >= 32 && c != 127 &&
            std::string_view("/\\:*?\"<>|").find(c) == std::string_view::npos)
            name += c;
    bool isOnlyPoints = name.find_first_not_of('.') == std::string::npos; // "..", or nothing at all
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
    const bool isOfGame = open != slots().end() && open->second.isOfGame;
    if (!ScriptRights::areLimited() || isOfGame || folder == folderOfScripts + "/") return file;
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
}

static Record restore(const std::string& file, const std::string& text, const char* problem) {
    Array<String> lost;
    Record data = saves::salvage(text, lost);
    const Record former = formerVersion(file);
    for (const String& name : former.fields())
        if (!data.has(name)) data.set(name, former[name]), lost.remove(name);
    putAside(file, text);
    lasting::keepFormer(file);
    tell("The file " + file + " is damaged (" + problem + "). " +
         (lost.length ? "These entries are lost: " + lost.join(", ").std()
                      : "What could not be read comes from the version before.") +
         " The damaged file lies beside it.");
    return data;
}

static void load(const std::string& file, Slot& slot) {
    static std::set<std::string> cleaned;
    if (std::string folder = file.substr(0, file.rfind('/')); cleaned.insert(folder).second)
        lasting::cleanUp(folder);
    lasting::watch(file);
    if (!files::exists(file)) return;
    try {
        slot.text = files::read(file);
    } catch (const files::Error& error) {
        slot.isUnknown = true;
        slot.data = formerVersion(file);
        return tell(std::string("The saved data can't be opened: ") + error.what());
    }
    try {
        slot.data = saves::decode(slot.text);
    } catch (const std::exception& error) {
        slot.data = restore(file, std::exchange(slot.text, ""), error.what());
        slot.isMarked = true;
    }
}

Record saves::open(const std::string& file) {
    const bool isOfGame = !ScriptRights::areLimited();
    GameRights rights;
    auto [place, isNew] = slots().try_emplace(file);
    if (isNew) load(file, place->second);
    place->second.isOfGame |= isOfGame;
    return place->second.data;
}

Record saves::join(const std::string& file, const Record& data) {
    Record shared = open(file);
    if (data == shared) return shared;
    for (const String& name : data.fields()) shared.set(name, data[name]);
    return shared;
}

// ---- writing ----

bool saves::mark(const std::string& file) {
    open(file);
    slots()[file].isMarked = true;
    return !lasting::hasFailed(file);
}

bool saves::erase(const std::string& file) {
    Record data = open(file);
    Slot& slot = slots()[file];
    if (slot.isOfGame && ScriptRights::areLimited()) return false;
    GameRights rights;
    for (const String& name : data.fields()) data.remove(name);
    slot.text.clear();
    slot.isMarked = false;
    lasting::finish();
    try {
        for (const std::string& version : {file, lasting::formerVersion(file)})
            if (files::exists(version)) files::remove(version);
    } catch (const files::Error& error) {
        platform::log(error.what());
    }
    lasting::watch(file);
    return true;
}

void saves::keep(const std::string& file, Name field, bool rises) {
    open(file);
    slots()[file].kept.emplace_back(field, rises);
}

void saves::letFall(const std::string& file, Name field, const String& entry) {
    if (!ScriptRights::areLimited()) slots()[file].mayFall.emplace_back(field, entry);
}

static bool isBetter(const Value& a, const Value& b) { return a.toFloat() > b.toFloat(); }

// Gives back what scripts have taken away.
static void keepFields(Slot& slot, const Record& before) {
    for (const auto& [field, rises] : slot.kept) {
        const Value old = before[field], now = slot.data[field];
        if (old.isNull()) continue;
        if (now.kind() < Value::Kind::Array && old.kind() >= Value::Kind::Array) slot.data.set(field, old);
        else if (now.isNull()) slot.data.set(field, old);
        if (!rises || old.kind() != Value::Kind::Map || now.kind() != Value::Kind::Map) continue;
        Map<String> entries = now.to<Map<String>>(), former = old.to<Map<String>>();
        for (const String& name : former.keys()) {
            const bool mayFall =
                std::ranges::find(slot.mayFall, std::pair(field, name)) != slot.mayFall.end();
            if (!mayFall && isBetter(former[name], entries[name])) entries.set(name, former[name]);
        }
    }
    slot.mayFall.clear();
}

static void write(const std::string& file, Slot& slot) {
    const Record before = slot.text.empty() || slot.isUnknown ? Record() : saves::decode(slot.text);
    keepFields(slot, before);
    const bool isChanged = slot.isUnknown || lasting::wasChangedByOthers(file);
    if (isChanged && files::exists(file)) saves::merge(slot.data, before, saves::decode(files::read(file)));
    slot.isUnknown = false;
    std::string text = saves::encode(slot.data);
    if (text == slot.text && !isChanged) return;
    slot.text = text;
    lasting::write(file, std::move(text));
}

void saves::writeMarked() {
    GameRights rights;
    for (auto& [file, slot] : slots()) {
        if (!std::exchange(slot.isMarked, false)) continue;
        try {
            write(file, slot);
        } catch (const std::exception& error) {
            platform::log("Can't save " + file + ": " + error.what());
        }
    }
}

void saves::finish() {
    writeMarked();
    lasting::finish();
}

void saves::closeAll() {
    finish();
    slots().clear();
}

// ---- two copies of the game ----

static bool areSame(const Value& a, const Value& b) {
    return saves::encode({{"value", a}}) == saves::encode({{"value", b}});
}

static Table* tableOf(const Value& value) {
    if (value.kind() == Value::Kind::Record) return &static_cast<RecordBody*>(value.rawBody())->table;
    return value.kind() == Value::Kind::Map ? &static_cast<MapBody*>(value.rawBody())->table : nullptr;
}

static void mergeTables(Table& mine, const Table& before, const Table& others, bool isMap) {
    for (int i = 0; i < others.end(); ++i) {
        const Table::Entry& theirs = others.entry(i);
        if (theirs.key.isNull()) continue;
        const Value* own = mine.find(theirs.key, theirs.hash);
        const Value* old = before.find(theirs.key, theirs.hash);
        if (!own) {
            if (!old || isMap) mine.set(theirs.key, theirs.hash, theirs.value);
        } else if (own->kind() == theirs.value.kind() &&
                   tableOf(*own)) { // others hold it too: it stays the same
            static const Table nothing;
            const Table* inner = old && old->kind() == own->kind() ? tableOf(*old) : &nothing;
            mergeTables(*tableOf(*own), *inner, *tableOf(theirs.value), own->kind() == Value::Kind::Map);
        } else if (old && areSame(*own, *old)) {
            mine.set(theirs.key, theirs.hash, theirs.value);
        } else if (isMap && !(old && areSame(theirs.value, *old)) && isBetter(theirs.value, *own)) {
            mine.set(theirs.key, theirs.hash, theirs.value);
        }
    }
}

void saves::merge(const Record& mine, const Record& before, const Record& others) {
    mergeTables(mine.getBody()->table, before.getBody()->table, others.getBody()->table, false);
}
