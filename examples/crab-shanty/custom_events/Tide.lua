-- This file makes the event, Tide.txt explains it in the chart editor.

function onEvent(name, height, seconds)
	if name == 'Tide' then doTweenY('tide', 'water', 760 - height, seconds, 'sineInOut') end
end
