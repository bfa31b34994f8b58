#pragma once
#include <vector>

namespace config {
struct StuffTables;
}
namespace online {
struct SlotDto;
}

namespace model {

class EquipmentInfo;

// Equips an arena opponent with the gear that the game server sent. All of it counts as legendary. Unknown items are
// skipped, and values beyond the tables are clamped.
void EquipOpponent(EquipmentInfo& equipment, const std::vector<online::SlotDto>& slots,
                   const config::StuffTables& stuff);

}  // namespace model
