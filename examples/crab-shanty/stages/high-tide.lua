-- The quay of the first week, under water. Pictures are called as below images/, of this mod or of the game.

function onCreate()
	luaDebugMode = true -- tells mistakes on the screen

	makeLuaSprite('town', 'stageback', -600, -200) -- its name here, the picture, x and y
	setScrollFactor('town', 0.9, 0.9) -- what is far away moves less when the camera moves
	addLuaSprite('town')

	makeLuaSprite('planks', 'stagefront', -650, 600)
	scaleObject('planks', 1.1, 1.1)
	setScrollFactor('planks', 0.9, 0.9)
	addLuaSprite('planks')

	makeLuaSprite('water', 'tide', -600, 760)
	addLuaSprite('water', true) -- before the singers
end

function onUpdate()
	setProperty('water.offset.x', 60 * math.sin(getSongPosition() / 900))
end
