/*
 * Loads the chosen language with English behind it, so a lookup tries the chosen text, then the
 * English one, then gives back the key.
 */
#include "settings/Locale.h"

#include "platform/files/files.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

namespace kavo {

static const char* const ENGLISH = "en-US";
static Record english = nullptr; // for what another language lacks

static Record readLanguage(const String& language) {
    if (!platform::files::isContained(language.view())) return nullptr;
    const String id = Paths::localeFile(language);
    // Drops a "library:" prefix. Without a colon indexOf gives -1, so the cut starts at 0 and
    // keeps the whole path.
    return readRecord(id.substr(id.indexOf(":") + 1));
}

void Locale::init() {
    selectedLocale = ClientPrefs::locale;
    english = readLanguage(ENGLISH);
    // An empty record keeps the fallback in get() usable without an English file.
    if (english.isNull()) english = Record();
    const Record chosen = selectedLocale == ENGLISH ? english : readLanguage(selectedLocale);
    localeObject = chosen.isNull() ? english : chosen;
}

String Locale::get(const String& key) {
    if (localeObject.isNull()) return nullptr;
    const Value text = getProperty(localeObject, key);
    return text.isNull() ? english.get(key, key) : text.text();
}

} // namespace kavo
