#pragma once
#include "game/config/Tables.h"

namespace ui {

const config::Tables& Tables();  // the config tables

}  // namespace ui
