-- In story mode they talk before the song, once. `dialogue.json` comes from the dialogue editor.

local told = false

function onStartCountdown()
	if told or not isStoryMode or seenCutscene then return Function_Continue end
	told = true
	startDialogue('dialogue', 'tea-time') -- the file, and music from the folder music/
	return Function_Stop -- the song waits until they have finished
end
