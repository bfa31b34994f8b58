#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "game/config/Locations.h"
#include "game/creatures/Attacker.h"

namespace app {
class Game;
}
namespace creatures {
class BaseMonster;
class Player;
}  // namespace creatures
namespace world {
class RoomItem;
}

namespace devtools {

// A dungeon floor without fights. A monster stands there before the hero and does what it is told, so that each of its
// blows can be seen and heard as often as one likes; and things can be broken.
class Stage : public engine::Component {
 public:
  using Attack = creatures::Attacker::Attack;
  enum class AnimationsEnum { Attack, Dead, GotHit, Move };

  static Stage& Of(app::Game& game);

  void Load(config::LevelClass floor);  // leads the hero there; any other load leads him away
  bool IsOpen() const { return static_cast<bool>(hero); }

  void SetMonster(const std::string& id);  // in place of the last
  creatures::BaseMonster* Monster() const { return monster.Get(); }
  std::vector<Attack> Blows() const;  // all that it can do to the hero

  // As soon as the monster is idle; it ends its walk for it. One that has died comes back.
  void PlayMobAnimation(AnimationsEnum animation, Attack blow = nullptr);
  bool Loop = false;  // three seconds later again

  std::vector<std::string> PlaceableItems() const;  // that can be broken, by their templates
  void LoadPlaceableItem(const std::string& path);  // in place of the last
  void BreakItem();

  void OnUpdate() override;

 private:
  struct Order {
    AnimationsEnum animation;
    Attack blow;
  };

  void Begin();
  void Obey(const Order& order);
  void Walk();
  engine::Vector3 PlaceBeside(float distance) const;

  std::shared_ptr<const config::DungeonLocation> location;
  engine::Ref<creatures::Player> hero;
  engine::Ref<creatures::BaseMonster> monster;
  engine::Ref<world::RoomItem> item;
  std::string monsterId;
  std::optional<Order> order;
  double due = 0;
  std::vector<engine::Vector2> way;  // of its walk, the next point last
  bool isWalking = false;
};

}  // namespace devtools
