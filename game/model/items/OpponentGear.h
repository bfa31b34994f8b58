#pragma once
#include <vector>

namespace config {
struct Tables;
}
namespace online {
struct SlotDto;
}

namespace model {

class Equipment;

// Equips an arena opponent with the gear that the game server sent. All of it counts as legendary. Unknown items are
// skipped, and values beyond the tables are clamped.
void EquipOpponent(Equipment& equipment, const std::vector<online::SlotDto>& slots, const config::Tables& tables);

}  // namespace model
