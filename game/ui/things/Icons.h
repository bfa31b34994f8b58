#pragma once
#include <string>
#include <string_view>

#include "game/config/CellViews.h"
#include "game/config/Currency.h"
#include "game/config/GearType.h"
#include "game/config/PlayerClass.h"
#include "game/config/TaskIDs.h"

// Which picture of content/icons stands for what. Gear shows itself, by a picture that the build draws of its model;
// how rare it is, its cell tells.
namespace ui {

std::string IconOf(const config::ICellItemView& thing);
std::string_view IconOf(config::GearTypeEnum slot, config::PlayerClass wearer);  // while nothing is worn there
std::string_view IconOf(config::PlayerClass hero);
std::string_view IconOf(config::CurrencyEnum currency);  // none of money
std::string_view IconOf(config::TaskRewardType reward);

}  // namespace ui
