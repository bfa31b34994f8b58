#pragma once
#include <vector>

#include "engine/core/Vector.h"
#include "engine/scene/Component.h"
#include "game/config/LevelClass.h"

namespace app {
class Game;
}
namespace creatures {
class Player;
}

namespace devtools {

// A dungeon floor to look at, without monsters. The hero does nothing by himself: W leads him along the way at walking
// pace, S back as far as there are rooms.
class FloorWalk : public engine::Component {
 public:
  // The next level that the game loads is such a floor.
  static void AddTo(app::Game& game, config::LevelClass kind);

  void OnUpdate() override;

 private:
  void Begin();
  void SearchWay();
  void GoOn(float length);
  void GoBack(float length);
  bool GoTowards(engine::Vector2 point, float& length);  // true when he is there

  engine::Ref<creatures::Player> hero;
  std::vector<engine::Vector2> ahead, behind;  // corners of the way on the floor plane, the next one last
  double began = 0;
};

}  // namespace devtools
