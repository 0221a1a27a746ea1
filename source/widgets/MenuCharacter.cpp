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
    if (name == character) return;
    character = name;
    antialiasing = ClientPrefs::globalAntialiasing;
    scale.set(1, 1);
    updateHitbox();
    hasConfirmAnimation = false;
    visible = !name.isEmpty();
    if (!visible) return;

    String file = fileOf(name);
    Record description = readRecord(file.isNull() ? fileOf(DEFAULT_CHARACTER) : file);
    visible = !description.isNull();
    if (visible) build(description);
}

void MenuCharacter::build(const Record& file) {
    frames = Paths::getSparrowAtlas("menucharacters/" + file.get("image", ""));
    String idle = file.get("idle_anim", ""), confirm = file.get("confirm_anim", "");
    animation->addByPrefix("idle", idle, 24);
    if (!confirm.isEmpty() && confirm != idle) animation->addByPrefix("confirm", confirm, 24, false);
    hasConfirmAnimation = animation->exists("confirm");

    flipX = file["flipX"] == Value(true);
    if (double size = file["scale"].toFloat(); size != 1) {
        scale.set(size, size);
        updateHitbox();
    }
    Array<double> position = file.get("position", Array<double>{0, 0});
    offset.set(position[0], position[1]);
    animation->play("idle");
}
