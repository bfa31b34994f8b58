#pragma once
#include "game/config/Locations.h"

namespace online {
struct ArenaBotDto;
}

namespace model {

// The arena, with another player's hero instead of a boss.
struct ArenaLocation : config::DuelLocation {
  ArenaLocation(std::shared_ptr<const online::ArenaBotDto> opponent, int enemyLevel);
  std::string EnemyName() const override;

  std::shared_ptr<const online::ArenaBotDto> opponent;
};

}  // namespace model
