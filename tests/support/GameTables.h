#pragma once
#include "game/config/Tables.h"

// The tables that ship with the game, read only once.
const config::Tables& GameTables();
