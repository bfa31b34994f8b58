#pragma once
#include "game/config/StuffTables.h"

namespace ui {

const config::StuffTables& Stuff();  // the config tables

}  // namespace ui
