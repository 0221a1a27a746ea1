/*
 * Reads shader sources from the content folders, keeps their texts by name in runtimeShaders and
 * builds shader objects from them. createRuntimeShader goes through initLuaShader, which looks in
 * that table first and calls loadShader only for a name it lacks.
 */
#include "platform/files/files.h"
#include "play/PlayState.h"
#include "play/content_folders.h"
#include "settings/ClientPrefs.h"
#include "shaders/ShaderToy.h"

using flixel::addons::display::FlxRuntimeShader;
namespace files = platform::files;

bool PlayState::loadShader(const String& name, const String& kind) {
    auto read = [](const String& path) {
        return files::exists(path.view()) ? String(files::read(path.view())) : String();
    };
    if (!files::isContained(name.view())) return false;
    for (const String& folder : foldersNamed("shaders/", true)) {
        const String file = folder + name, fragment = read(file + ".frag"), vertex = read(file + ".vert");
        // A null text stands for an absent file. One of the two is enough, and the first folder
        // with either wins, so a pair is never mixed from two folders.
        if (fragment.isNull() && vertex.isNull()) continue;
        runtimeShaders.set(name, {fragment, vertex, kind});
        if (kind == "shadertoy") make<shadertoy::FlxShaderToyRuntimeShader>(fragment, 0, 0, nullptr, file);
        else make<FlxRuntimeShader>(fragment, vertex, nullptr, file);
        return true;
    }
    return false;
}

bool PlayState::initLuaShader(String name, int glslVersion) {
    return ClientPrefs::shaders && (runtimeShaders.exists(name) || loadShader(name, "flixel"));
}

Ref<FlxRuntimeShader> PlayState::createRuntimeShader(String name) {
    if (!initLuaShader(name)) return make<FlxRuntimeShader>();
    const Array<String> texts = runtimeShaders[name];
    return make<FlxRuntimeShader>(texts[0], texts[1]);
}
