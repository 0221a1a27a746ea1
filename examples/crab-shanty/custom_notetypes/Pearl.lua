-- Pearls are white and heal more than other notes.

function onCreate()
	for i = 0, getProperty('unspawnNotes.length') - 1 do -- all notes of the song
		if getPropertyFromGroup('unspawnNotes', i, 'noteType') == 'Pearl' then
			setPropertyFromGroup('unspawnNotes', i, 'colorSwap.saturation', -1)
			setPropertyFromGroup('unspawnNotes', i, 'hitHealth', 0.1)
		end
	end
end
