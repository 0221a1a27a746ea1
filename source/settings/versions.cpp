#include "settings/versions.h"

extern const char BUILD_COMMIT[]; // written by the build
String Versions::commitHash = BUILD_COMMIT;
