function onCreate()
	luaDebugMode = true
	addLuaScript('no script')
end

function onUpdate() -- without end
	onUpdate()
	return 1
end

function onBeatHit()
	if curBeat == 2 then local x = nobody.x end
	if curBeat == 8 then setProperty('iconP1', nil) end -- the game needs it in every frame
end
