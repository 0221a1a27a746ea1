-- Before the song a film, then one that doesn't exist.
local films = {'lantern', 'missing'}

function onStartCountdown()
    if #films == 0 then return Function_Continue end
    startVideo(table.remove(films, 1))
    return Function_Stop
end

function onBeatHit()
    if curBeat == 40 then startVideo('lantern') end
end
