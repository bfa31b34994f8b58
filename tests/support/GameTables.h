#pragma once
#include "game/config/StuffTables.h"

// The tables that ship with the game, read only once.
const config::StuffTables& GameTables();
