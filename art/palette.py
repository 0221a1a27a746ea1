"""The colours of the harbour: everything we draw takes its colours from here.

Six main colours, each with a shadow and a light tone. The four lanes own the purest ones.
"""

INK = "#171B3A"      # the one outline colour
NIGHT = "#1E2F5C"    # deep water, distant things
NIGHT_DARK = "#141F42"
NIGHT_LIGHT = "#3A5590"

PURPLE, PURPLE_DARK, PURPLE_LIGHT = "#B06BFF", "#7A3FCB", "#DDBDFF"   # lane left
BLUE, BLUE_DARK, BLUE_LIGHT = "#35B5FF", "#1B79C9", "#B5E5FF"         # lane down
GREEN, GREEN_DARK, GREEN_LIGHT = "#45DB8C", "#1F9C66", "#BDF7D6"      # lane up
RED, RED_DARK, RED_LIGHT = "#FF5570", "#C42B54", "#FFBCC5"            # lane right
AMBER, AMBER_DARK, AMBER_LIGHT = "#FFB545", "#D97B2B", "#FFE2A3"      # windows, lanterns
CREAM, CREAM_DARK, CREAM_LIGHT = "#FFF1D8", "#D9BFA6", "#FFFBF2"      # paper, feathers, letters
SOOT, SOOT_DARK, SOOT_LIGHT = "#43304F", "#271A38", "#FF7A5C"         # burnt paper that still glows

LANES = (PURPLE, BLUE, GREEN, RED)

OUTLINE = 6          # pixels, at the size things are seen in the game

# What falls on the figures of a place: their colours are multiplied by it
DAYLIGHT = "#FFFFFF"
CLIFF_LIGHT = "#D3DAF8"    # a stormy night
ROOF_LIGHT = "#CFD6F8"     # the moon
SUNSET_LIGHT = "#FFEBD6"
MARKET_LIGHT = "#FFF3E0"   # many small lamps
POWER_CUT_LIGHT = "#E6F2F5"
KITCHEN_LIGHT = "#FFF6E4"
