/*
 * Has the assembler put two font files into the program's read-only data and gives out views of
 * them without copying.
 */
#include "platform/text/built_in_fonts.h"

// FONTS: the folder, from the build.
#define INCLUDE_FILE(name, path)                                                                             \
    __asm__(".section .rodata\n" #name "Start:\n.incbin \"" path "\"\n" #name "End:\n.byte 0\n.text\n");     \
    extern "C" const char name##Start[], name##End[];

INCLUDE_FILE(smallFontFile, FONTS "/nokiafc22.otf")
INCLUDE_FILE(plainFontFile, FONTS "/monsterrat.ttf")

namespace platform {

// Ends at the End label, so the zero byte behind it isn't counted.
std::string_view smallFont() { return {smallFontFileStart, smallFontFileEnd}; }
std::string_view plainFont() { return {plainFontFileStart, plainFontFileEnd}; }

} // namespace platform
