#include "platform/files/files.h"
#include "play/PlayState.h"
#include "play/content_folders.h"
#include "settings/ClientPrefs.h"

using flixel::addons::display::FlxRuntimeShader;
namespace files = platform::files;

bool PlayState::initLuaShader(String name, int glslVersion) {
    if (!ClientPrefs::shaders) return false;
    if (runtimeShaders.exists(name)) return true;
    if (!files::isContained(name.view())) return false;

    auto read = [](const String& path) {
        return files::exists(path.view()) ? String(files::read(path.view())) : String();
    };
    for (const String& folder : foldersNamed("shaders/", true)) {
        String fragment = read(folder + name + ".frag"), vertex = read(folder + name + ".vert");
        if (fragment.isNull() && vertex.isNull()) continue;
        runtimeShaders.set(name, {fragment, vertex});
        return true;
    }
    return false;
}

Ref<FlxRuntimeShader> PlayState::createRuntimeShader(String name) {
    if (!initLuaShader(name)) return make<FlxRuntimeShader>();
    Array<String> texts = runtimeShaders[name];
    return make<FlxRuntimeShader>(texts[0], texts[1]);
}
