/*
 * Finds a short label for a key code, trying the player's keyboard layout, then the table of short
 * names, then the platform's own name.
 */
#include "settings/InputFormatter.h"

#include "platform/host.h"
#include "platform/keys.h"

#include <unordered_map>

static const std::unordered_map<int, const char*> SHORT_NAMES = {
    {-1, "---"}, {8, "BckSpc"}, {17, "Ctrl"}, {18, "Alt"},      {20, "Caps"}, {33, "PgUp"}, {34, "PgDown"},
    {48, "0"},   {49, "1"},     {50, "2"},    {51, "3"},        {52, "4"},    {53, "5"},    {54, "6"},
    {55, "7"},   {56, "8"},     {57, "9"},    {96, "#0"},       {97, "#1"},   {98, "#2"},   {99, "#3"},
    {100, "#4"}, {101, "#5"},   {102, "#6"},  {103, "#7"},      {104, "#8"},  {105, "#9"},  {106, "#*"},
    {107, "#+"}, {109, "#-"},   {110, "#."},  {186, ";"},       {188, ","},   {190, "."},   {192, "`"},
    {219, "["},  {221, "]"},    {222, "'"},   {301, "PrtScrn"}, {226, "<"},
};

String InputFormatter::getKeyName(int key) {
    constexpr int FIRST_SIGN = 186; // letters and digits are the same on all keyboards
    // Codes from 186 up are asked of the host first, so the ";" in the table shows only where the
    // host has no label. Lower codes skip this and go to the table.
    const std::string label = key < FIRST_SIGN ? "" : platform::host().keyLabel(key);
    if (!label.empty()) return String(label).toUpperCase();
    if (auto found = SHORT_NAMES.find(key); found != SHORT_NAMES.end()) return found->second;
    const String name = platform::keyName(key);
    if (name.isEmpty()) return "---";
    // Only the first letter stays a capital: "SPACE" becomes "Space".
    return name.substr(0, 1).toUpperCase() + name.substr(1).toLowerCase();
}
