#pragma once

namespace config {
struct StuffTables;
}

namespace model {

namespace save {
struct PlayerSave;
}

// The first saves had version 597666. Up to version 597667, levels required different amounts of experience. Heroes
// from those saves keep their level.
constexpr int saveVersion = 597668;

// Upgrades a save from an earlier version to the current format and balance, and clamps the index of its selected hero.
void MigrateSave(save::PlayerSave& saved, const config::StuffTables& stuff);

}  // namespace model
