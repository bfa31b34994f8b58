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

// What an opponent in the arena wears, as the game server tells it. All of it is legendary there. What the tables don't
// know is left out, and what goes beyond them is brought down to their highest step.
void Wear(EquipmentInfo& equipment, const std::vector<online::SlotDto>& slots, const config::StuffTables& stuff);

}  // namespace model
