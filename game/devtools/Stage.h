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
class HeroBody;
}  // namespace creatures
namespace world {
class RoomItem;
}

namespace devtools {

// An empty dungeon for viewing monsters, heroes and items. A monster stands in front of the hero and plays its attacks
// and animations on command, so they can be seen and heard as often as needed. Breakable items can be tried out as
// well.
//
// The monster carries out one command at a time. The next one waits until the monster is idle again and the pause is
// over.
class Stage : public engine::Component {
 public:
  using Attack = creatures::Attacker::Attack;
  enum class AnimationsEnum { Attack, Dead, GotHit, Move };

  static Stage& Of(app::Game& game);

  void Load(config::Theme theme);  // takes the hero there; loading anything else closes the stage
  bool IsOpen() const { return static_cast<bool>(hero); }

  // Replaces the previous monster. The id `hero` stands for a copy of the hero, with all skills of their class.
  void SetMonster(const std::string& id);
  static constexpr const char* heroId = "hero";
  creatures::BaseMonster* Monster() const { return monster.Get(); }
  std::vector<Attack> Attacks() const;  // every attack of the monster

  // Plays as soon as the monster is idle; if it is walking, it stops first. A dead monster respawns.
  void PlayMobAnimation(AnimationsEnum animation, Attack attack = nullptr);
  bool loop = false;  // repeat every three seconds

  std::vector<std::string> PlaceableItems() const;  // templates of all breakable items
  void LoadPlaceableItem(const std::string& path);  // replaces the previous one
  void BreakItem();

  void OnUpdate() override;

 private:
  struct Command {
    AnimationsEnum animation;
    Attack attack;
  };

  void Begin();
  creatures::BaseMonster& CreateMonster(const std::string& id) const;
  creatures::BaseMonster& CreateHero() const;
  void Execute(const Command& current);
  void Walk();
  engine::Vector3 PositionBeside(float distance) const;

  std::shared_ptr<const config::Location> location;
  // Null unless the stage is open. When another location is loaded, the hero's object is replaced, so this becomes
  // null.
  engine::Ref<creatures::HeroBody> hero;
  engine::Ref<creatures::BaseMonster> monster;
  engine::Ref<world::RoomItem> item;
  std::string monsterId;
  std::optional<Command> command;  // the next one; nullopt if there is none
  double nextCommandTime = 0;      // the end of the pause
  // While the monster is walking: the corners that are still ahead of it, the next one last. Otherwise nullopt.
  std::optional<std::vector<engine::Vector2>> walk;
};

}  // namespace devtools
