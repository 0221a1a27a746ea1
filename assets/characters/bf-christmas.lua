-- He keeps his clothes on when he loses.
function onCreate()
	setPropertyFromClass('GameOverSubstate', 'characterName', 'bf-christmas-dead')
end
