#pragma once

// After a start that never got as far as a menu, scripts of mods and of assets/ are left out, so that the player
// reaches the mods menu. Leaving that menu brings them back.
struct ScriptSwitch {
    static inline bool isOff = false;
};
