#pragma once

namespace config {
struct Tables;
}

namespace model {

namespace save {
struct PlayerSave;
}

// The version of the saves that this game writes. The first saves had version 597666. Since then, the experience that
// heroes need for each level has changed three times, and each time the version went up by one.
constexpr int saveVersion = 597669;

// Upgrades a save from any earlier version. Its heroes keep their level. Also makes sure that the index of the selected
// hero is valid, if there are heroes.
void MigrateSave(save::PlayerSave& saved, const config::Tables& tables);

// Part of MigrateSave. Earlier saves only know how much experience all heroes together have won while nobody played.
// Most of it belongs to the hero with the most experience, so this hero gets it all.
void MoveAwayExperienceToHero(save::PlayerSave& saved);

}  // namespace model
