#include "settings/ClientPrefs.h"
