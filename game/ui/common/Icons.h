#pragma once
#include <string>
#include <string_view>

#include "game/config/CellContent.h"
#include "game/config/Currency.h"
#include "game/config/GearType.h"
#include "game/config/PlayerClass.h"
#include "game/config/TaskIDs.h"

// Which icon from content/icons stands for what. For gear, the build renders an icon from its model. Rarity isn't part
// of the icon; the cell shows it.
namespace ui {

std::string IconOf(const config::ICellContent& item);
std::string_view IconOf(config::GearTypeEnum slot, config::PlayerClass wearer);  // for an empty slot
std::string_view IconOf(config::PlayerClass hero);
std::string_view IconOf(config::CurrencyEnum currency);  // empty for real money
std::string_view IconOf(config::TaskRewardType reward);

}  // namespace ui
