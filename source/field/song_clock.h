#pragma once

// The song's clock, Conductor::songPosition, runs with the frames and stays with the music. After a
// standstill it is there at once; what little the two differ by otherwise, it makes up for so slowly that no
// note jerks.
void stayWithMusic(double elapsed, double rate = 1);

// What the music says at this moment: between two frames the clock that notes move by stands. `isPlaying`:
// false before the music has begun.
double heardSongTime(bool isPlaying, double rate = 1);
