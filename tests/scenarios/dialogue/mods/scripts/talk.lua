-- Two talks before the song, the second of which doesn't exist, one in it and one after it.
local talks = {'hello', 'missing'}

function onStartCountdown()
    if #talks == 0 then return Function_Continue end
    startDialogue(table.remove(talks, 1), 'breakfast')
    return Function_Stop
end

function onBeatHit()
    if curBeat == 42 then startDialogue('hello', 'tea-time') end
end

local farewell = 'hello'
function onEndSong()
    if not farewell then return Function_Continue end
    startDialogue(farewell)
    farewell = nil
    return Function_Stop
end

local heard = {}
function onNextDialogue(count) table.insert(heard, 'next ' .. count) end
function onSkipDialogue(count) table.insert(heard, 'skip ' .. count) end
function onSongStart() setProperty('detailsText', table.concat(heard, ', ')) end
