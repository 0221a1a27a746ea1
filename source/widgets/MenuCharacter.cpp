#include "widgets/MenuCharacter.h"

#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "settings/content_files.h"

MenuCharacter::MenuCharacter(double x, String character) : FlxSprite(x) { changeCharacter(character); }

static String fileOf(const String& character) {
    return findContent("images/menucharacters/" + character + ".json");
}

void MenuCharacter::changeCharacter(String name) {
    if (name.isNull()) name = DEFAULT_CHARACTER;
    if (name == character && mod == Paths::currentModDirectory) return;
    character = name;
    mod = Paths::currentModDirectory;
    antialiasing = ClientPrefs::globalAntialiasing;
    scale.set(1, 1);
    updateHitbox();
    hasConfirmAnimation = false;
    visible = !name.isEmpty();
    if (!visible) return;

    const String file = fileOf(name);
    const MenuCharacterDefinition description{readRecord(file.isNull() ? fileOf(DEFAULT_CHARACTER) : file)};
    visible = !description.isNull();
    if (visible) build(description);
}

void MenuCharacter::build(const MenuCharacterDefinition& file) {
    frames = Paths::getSparrowAtlas("menucharacters/" + file.image);
    animation->addByPrefix("idle", file.idle_anim, 24);
    if (!file.confirm_anim.isEmpty() && file.confirm_anim != file.idle_anim)
        animation->addByPrefix("confirm", file.confirm_anim, 24, false);
    hasConfirmAnimation = animation->exists("confirm");

    flipX = file.flipX;
    scale.set(file.scale, file.scale);
    updateHitbox();
    const Array<double> position = pairOf(file["position"]);
    offset.set(position[0], position[1]);
    animation->play("idle");
}
