#pragma once

// Where players read about the game and report faults. Empty until there is such a page: links to it do nothing.
inline constexpr char PROJECT_PAGE[] = "";
