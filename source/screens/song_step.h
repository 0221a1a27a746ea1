#pragma once

// Where the music stands, in steps.
struct SongStep {
    double exact = 0;
    int whole = 0; // rounded down, below 0 before the song
};
SongStep songStep();
