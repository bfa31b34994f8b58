#pragma once
#include "game/config/StuffStorage.h"

// The tables that the game is shipped with, read once.
const config::StuffStorage& GameTables();
