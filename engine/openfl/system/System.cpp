/*
 * Measures the process's memory in RAM: resident pages from statm times the page size, or 0 when
 * reading fails.
 */
#include "openfl/system/System.h"

#include <cstdio>
#include <unistd.h>

int64_t openfl::system::System::get_totalMemory() {
    long size = 0, resident = 0;
    if (FILE* pages = std::fopen("/proc/self/statm", "r")) {
        if (std::fscanf(pages, "%ld %ld", &size, &resident) != 2) resident = 0;
        std::fclose(pages);
    }
    return int64_t(resident) * sysconf(_SC_PAGESIZE);
}
