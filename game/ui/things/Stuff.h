#pragma once
#include "game/config/StuffStorage.h"

namespace ui {

const config::StuffStorage& Stuff();  // the tables

}  // namespace ui
