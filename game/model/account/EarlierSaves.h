#pragma once

namespace config {
struct StuffTables;
}

namespace model {

namespace save {
struct PlayerSave;
}

// Heroes whose levels asked for other experience, 597667 and before, keep the level that they had.
constexpr int saveVersion = 597668;

// Brings what earlier versions saved to the form and the numbers of this one.
void BringForward(save::PlayerSave& saved, const config::StuffTables& stuff);

}  // namespace model
