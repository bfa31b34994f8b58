#pragma once
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/app/Fight.h"
#include "game/app/Services.h"

namespace combat {
struct BuffEffect;
struct Hit;
struct ITargetable;
}  // namespace combat
namespace config {
struct Location;
}

namespace app {

// One play session: its services, its random generators, and the location that the hero fights in. The component is
// attached to the root object of the game's scene. A loaded location has a scene of its own, which the next load
// replaces.
class Game : public engine::Component {
 public:
  void Init();  // makes it available as App::Game()

  app::Services services;  // use app::Session<T>() to get one

  int WorldSeed() const { return worldSeed; }
  void Seed(int seed);         // restarts both generators
  engine::Random gameRnd{0};   // for bosses, bonus rooms, lights and monster packs
  engine::Random worldRnd{0};  // for the rooms of a dungeon and the objects in them

  // Where the hero fights, or has fought last. Null before the first run.
  const config::Location* Location() const { return location.get(); }
  void SetLocation(std::shared_ptr<const config::Location> value) { location = std::move(value); }
  // The special fight that is loaded next, such as a floor of the tower. Null means the hero's dungeon. Stays set
  // during the fight, so that the player can try it again.
  std::shared_ptr<const config::Location> nextLocation;
  bool isInLocation = false;  // from the end of loading until the location is unloaded or a result screen is left
  bool isRunVisible = true;   // false while the player is on another screen; the run goes on behind it

  app::Fight fight;

  // Events in the dungeon
  engine::Event<> onHeroSpawned;
  engine::Event<> onKillRewarded;  // the hero killed a monster, and has received the experience
  engine::Event<const combat::ITargetable&, const combat::Hit&> onHit;   // with the hero or monster who was hit
  engine::Event<const combat::ITargetable&> onHeavyBlowStopped;          // with the monster that was about to strike
  engine::Event<const combat::ITargetable&> onHeavyBlowDodged;           // with the hero, who wasn't hurt by it
  engine::Event<const combat::ITargetable&> onHeavyBlowAnsweredTooLate;  // with the hero, who was hurt
  engine::Event<> onSurroundingsChanged;            // the hero has entered a room, or the boss there has died
  engine::Event<const combat::BuffEffect&> onBuff;  // a buff that should be shown to the player
  engine::Event<const std::string&> onFightFailed;  // monsters are missing, so the fight can't end; with the reason

  // A request to the run: it places the bonus room, into which the hero is about to fall, before `Raise` returns.
  engine::Event<> requestBonusRoom;

  void PauseIngame();  // by time scale, which nothing else changes
  void UnpauseIngame();

 private:
  int worldSeed = 0;
  std::shared_ptr<const config::Location> location;
};

}  // namespace app
