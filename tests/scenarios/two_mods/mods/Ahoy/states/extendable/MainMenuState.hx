function create() new FlxTimer().start(0.1, function(timer) FlxG.save.data.ticks = timer.loopsLeft, 100);
