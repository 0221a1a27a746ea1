-- On the way through their week they talk before the song, once.
local told = false

function onStartCountdown()
    if told or not isStoryMode or seenCutscene then return Function_Continue end
    told = true
    startDialogue('dialogue', 'tea-time')
    return Function_Stop
end
