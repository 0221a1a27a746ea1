#pragma once

#include "settings/ModPack.h"
#include "widgets/Alphabet.h"
#include "widgets/AttachedSprite.h"

// A mod in the mods menu.
class ModMetadata : public ModPack {
  public:
    explicit ModMetadata(String folder) : ModPack(folder) {}
    Ref<Alphabet> alphabet; // its name
    Ref<AttachedSprite> icon;
};
