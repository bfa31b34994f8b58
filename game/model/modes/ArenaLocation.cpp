/*
 * Describes an arena fight as a location with fixed settings, and takes its level and the enemy's
 * name from the opponent's side.
 */
#include "game/model/modes/ArenaLocation.h"

#include "game/online/ArenaRecords.h"

namespace model {

ArenaLocation::ArenaLocation(std::shared_ptr<const online::ArenaBotDto> opponent, int enemyLevel)
    : opponent(std::move(opponent)) {
  constexpr float arenaFightTime = 30;
  // These fields belong to the base class, so they are assigned here rather than in the
  // initializer list.
  mode = config::Mode::Arena;
  layout = config::Layout::ArenaRoom;
  id = "pvp_location";
  localeID = "location_arena";
  level = enemyLevel;
  theme = config::Theme::IceCave;
  fightTime = arenaFightTime;
}

std::string ArenaLocation::EnemyName() const {
  // The constructor must have been given an opponent, since there is no check for null.
  return opponent->Name;
}

}  // namespace model
