function onCreate()
	local x = = 5
end
