#pragma once
#include <optional>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "game/model/loot/LootPiece.h"

namespace model {
class Hero;
class SavedGame;
namespace save {
struct FortuneWheelDto;
}
}  // namespace model
namespace shop {
class Advertisement;
}

namespace wheel {

enum class PaymentMethod { Free, Video, Crystals };

// Where the wheel stops, and what the hero wins there.
struct SpinResult {
  int index = 0;
  model::ShownLoot prize;
};

// Twelve equally likely prizes, except that a hero's first spin always stops at the first one. A few spins per day are
// free, all others cost a video or crystals.
//
// One of the prizes is a random weapon, and there is another one after each spin. The prizes also depend on the hero's
// level.
class Wheel {
 public:
  Wheel(model::SavedGame& savedGame, const shop::Advertisement& video);  // `video` pays for a spin

  int FirstLevel() const;  // hero level at which the wheel unlocks
  int FreeSpins();         // left today
  int Price() const;       // in crystals
  // How the player pays for the next spin if they spend as little as possible. Only `Crystals` cost them anything.
  PaymentMethod NextPayment();
  model::ShownLoot Prizes();

  // Pays, draws the prize, grants it and saves, all before the wheel starts turning. Throws if the player can't pay.
  SpinResult Spin(PaymentMethod method);
  void Leave() { spins = 0; }

 private:
  model::save::FortuneWheelDto& Record();  // created when the hero first needs it
  void GeneratePrizes();
  void Pay(PaymentMethod method);

  model::SavedGame& savedGame;
  model::Hero& hero;
  const shop::Advertisement& video;
  model::Loot prizes;        // one for each award in the tables, in the same order
  int prizesLevel = 0;       // hero level for which the prizes were generated
  int spins = 0;             // since the player opened the wheel
  engine::Random random{0};  // for the prizes and the next spin
};

}  // namespace wheel
