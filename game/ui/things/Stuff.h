#pragma once
#include "game/config/StuffTables.h"

namespace ui {

const config::StuffTables& Stuff();  // the tables

}  // namespace ui
