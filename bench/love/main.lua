-- The same picture as bench/sprites.cpp, timed in the same way.
-- usage: love bench/love COUNT SIZE
local ffi = require("ffi")
ffi.cdef[[
void* SDL_GL_GetProcAddress(const char* name);
typedef void* (*FenceSync)(unsigned, unsigned);
typedef unsigned (*ClientWaitSync)(void*, unsigned, uint64_t);
typedef void (*DeleteSync)(void*);
typedef void (*Flush)(void);
]]
local sdl = ffi.load("SDL2-2.0.so.0")
local function gl(kind, name) return ffi.cast(kind, sdl.SDL_GL_GetProcAddress(name)) end

function love.run()
    local fenceSync, wait = gl("FenceSync", "glFenceSync"), gl("ClientWaitSync", "glClientWaitSync")
    local deleteSync, flush = gl("DeleteSync", "glDeleteSync"), gl("Flush", "glFlush")
    local count, size = tonumber(arg[2]), tonumber(arg[3])
    local radius = size / 2
    local data = love.image.newImageData(size, size)
    data:mapPixel(function(x, y)
        local inside = math.sqrt((x + .5 - radius) ^ 2 + (y + .5 - radius) ^ 2) < radius
        return 1, 1, 1, inside and 1 or 0
    end)
    local image = love.graphics.newImage(data)

    local times, previous, last, processorStart = {}, nil, love.timer.getTime(), os.clock()
    for frame = 0, 199 do
        love.graphics.clear(0, 0, 0)
        for i = 0, count - 1 do
            love.graphics.setColor(i % 11 / 10, i % 7 / 6, i % 5 / 4, .8)
            love.graphics.draw(image, i * 7919 % 1280, i * 104729 % 720, (i + frame) * .01, 1, 1, radius, radius)
        end
        love.graphics.flushBatch()
        local fence = fenceSync(0x9117, 0)
        flush()
        if previous then
            wait(previous, 0, 1000000000ULL)
            deleteSync(previous)
        end
        previous = fence
        local now = love.timer.getTime()
        times[#times + 1], last = (now - last) * 1000, now
        love.graphics.present()
    end
    local processor = (os.clock() - processorStart) * 1000 / #times
    table.sort(times)
    print(string.format("%.1f %.1f", times[#times / 2], processor))
    return function() return 0 end
end
