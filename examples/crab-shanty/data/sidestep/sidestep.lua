-- Clack can only walk sideways, so he does: one step to every beat.

local home

function onCreate()
	luaDebugMode = true -- tells mistakes on the screen
end

function onCreatePost()
	home = getProperty('dad.x')
end

function onBeatHit()
	local side = curBeat % 2 == 0 and -25 or 25
	doTweenX('sidestep', 'dad', home + side, crochet / 1000 * 0.6, 'quadOut')
end
