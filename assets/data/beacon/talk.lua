function onCreate() addLuaScript('data/undertow/talk') end
