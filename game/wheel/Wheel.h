#pragma once
#include <optional>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "game/model/loot/LootInfo.h"

namespace model {
class Character;
class Data;
namespace save {
struct FortuneWheelDto;
}
}  // namespace model

namespace wheel {

enum class Way { Free, Video, Crystals };

// Where the wheel stops, and what the hero has won there.
struct Stop {
  int place = 0;
  model::LootView prize;
};

// Twelve prizes, each as likely as the others; only a hero's first turn stops at the first. A few turns a day cost
// nothing, the others a video or crystals.
class Wheel {
 public:
  explicit Wheel(model::Data& data);

  int FirstLevel() const;  // of the hero, from which it is open
  bool IsOpen() const;
  int FreeTurns() const;  // today
  int Price() const;      // in crystals
  model::LootView Prizes();

  // Pays, draws, hands over and saves in one go; then it may turn. Who cannot pay gets an error.
  Stop Turn(Way way);
  void Leave() { turns = 0; }

 private:
  model::save::FortuneWheelDto& Record() const;
  void Renew();
  void Pay(Way way);

  model::Data& data;
  model::Character& hero;
  model::Loot prizes;
  int madeFor = 0;                     // the hero's level
  int turns = 0;                       // since he has come to it
  std::optional<engine::Random> dice;  // its own: when it is turned must not change the dungeon
};

}  // namespace wheel
