#pragma once

#include "widgets/Notice.h"
