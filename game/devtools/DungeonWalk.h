#pragma once
#include <vector>

#include "engine/core/Vector.h"
#include "engine/scene/Component.h"
#include "game/config/Theme.h"

namespace app {
class Game;
}
namespace creatures {
class HeroBody;
}

namespace devtools {

// A dungeon to look at, without monsters. The hero does nothing on their own: W moves them along the path at walking
// pace, and S back as long as the room behind them still exists.
class DungeonWalk : public engine::Component {
 public:
  // Call it before the game loads a location. That location will then be such a dungeon.
  static void AddTo(app::Game& game, config::Theme theme);

  void OnUpdate() override;

 private:
  void Begin();
  void FindPath();
  void GoForward(float distance);
  void ForgetRemovedRooms();  // the way back ends at the last room that still exists
  void GoBack(float distance);
  // Moves the hero up to this distance towards a point. Returns how much of it is left once they are there, or 0.
  float GoTowards(engine::Vector2 point, float distance);

  engine::Ref<creatures::HeroBody> hero;
  // Corners of the path on the floor plane. Both lists end with the corner that is next to the hero, because it is the
  // first to be reached and removed.
  std::vector<engine::Vector2> ahead, behind;
  double startTime = 0;
};

}  // namespace devtools
