#include "game/model/modes/ArenaLocation.h"

#include "game/online/ArenaRecords.h"

namespace model {

ArenaLocation::ArenaLocation(std::shared_ptr<const online::ArenaBotDto> opponent, int level)
    : DuelLocation(config::Mode::Arena, config::Layout::ArenaRoom, "pvp_location", "location_arena"),
      Opponent(std::move(opponent)) {
  constexpr float arenaFightTime = 30;
  Level = level;
  Theme = config::Theme::IceCave;
  FightTime = arenaFightTime;
}

std::string ArenaLocation::EnemyName() const {
  return Opponent->Name;
}

}  // namespace model
