ClientPrefs.keyBinds.remove('debug_1'); // no editors
function createPost() state.camFollow = null;
