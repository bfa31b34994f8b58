#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>

#include "engine/core/Event.h"

namespace combat {
class Attack;
struct AttackExecution;
}  // namespace combat
namespace creatures {
class BaseCreature;
}

namespace runs {

// Counts what each attack of the hero and the monsters does in a fight. If an attack begins but never strikes, the
// attacker is always interrupted or killed before. Keep the log while the game runs, because the attacks refer to it.
class AttackLog {
 public:
  void Update();  // call it after each frame
  std::string Table() const;

 private:
  struct Tally {
    int began = 0;
    int struck = 0;    // blows, projectiles that arrived, and ticks of auras
    int hits = 0;      // creatures that were hit
    float damage = 0;  // life that they lost
  };
  struct Track {
    float life = 0;
    // The last attack. This keeps it alive, because the next one could otherwise get the same address.
    std::shared_ptr<const combat::AttackExecution> execution;
    engine::Connection death;
  };

  void Watch(creatures::BaseCreature& creature);
  void AddCounters(const combat::Attack& attack, Tally& tally);
  void CountHit(const creatures::BaseCreature& target);

  std::map<std::pair<std::string, std::string>, Tally> tallies;  // by the IDs of attacker and attack
  std::map<const creatures::BaseCreature*, Track> tracks;
  std::set<std::shared_ptr<const combat::Attack>> countedAttacks;
  Tally* striking = nullptr;  // the last attack that struck in this frame
};

}  // namespace runs
