#pragma once
#include "engine/data/TempFolder.h"

using engine::TempFolder;
