#pragma once
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/model/loot/LootPiece.h"
#include "game/ui/screens/results/DefeatWindow.h"
#include "game/ui/screens/results/VictoryWindow.h"

namespace app {
enum class FightEnd;
}
namespace model {
struct LootRecipient;
}

namespace flow {

// The differences between the game modes: the states that end a fight, where the player goes next, what a victory gives
// and changes, and what the result screen says.
struct ModeRow {
  config::Mode mode;
  app::State afterVictory, afterDefeat;  // they show the result
  app::State screen;                     // with the screen on which players choose such a fight
  model::Loot (*win)(const config::Location& location, const model::LootRecipient& recipient);
  void (*lose)(const config::Location& location) = nullptr;
  ui::Victory victory{};
  ui::Defeat defeat{};
};

const ModeRow& RowOf(const config::Location& location);
void ApplyFightResult(const config::Location& location, app::FightEnd end);

}  // namespace flow
