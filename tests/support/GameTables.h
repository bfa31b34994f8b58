#pragma once
#include "game/config/StuffTables.h"

// The tables that the game is shipped with, read once.
const config::StuffTables& GameTables();
