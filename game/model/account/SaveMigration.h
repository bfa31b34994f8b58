#pragma once

namespace config {
struct StuffTables;
}

namespace model {

namespace save {
struct PlayerSave;
}

// Up to version 597667, levels required different amounts of experience. Heroes from those saves keep their level.
constexpr int saveVersion = 597668;

// Upgrades a save from an earlier version to the current format and balance.
void MigrateSave(save::PlayerSave& saved, const config::StuffTables& stuff);

}  // namespace model
