#pragma once

// What is left out so that the player reaches the mods menu. Leaving that menu brings it back.
struct ScriptSwitch {
    static inline bool isOff = false; // scripts of mods and of assets/
    // After a start that never got as far as a menu: enormous pictures can be to blame as well.
    static inline bool areModsOff = false;
};
