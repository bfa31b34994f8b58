#pragma once

#include <memory>

namespace combat {
class HeroStats;
class StatsFactory;
}  // namespace combat
namespace model {
class Hero;
}

namespace creatures {

class HeroBody;

// From now on, the body in the dungeon has the level, skills, gear and companion of this hero of the account.
void SyncWithHero(HeroBody& body, model::Hero& hero, std::shared_ptr<combat::HeroStats> stats,
                  const combat::StatsFactory& factory);

// Sets the sounds of the body. Those of attacks and hits depend on the weapon and armour that the hero wears. If `hero`
// is null, the body only gets the default sounds.
void UpdateHeroSounds(const HeroBody& body, const model::Hero* hero);

}  // namespace creatures
