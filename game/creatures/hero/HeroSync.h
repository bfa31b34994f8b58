#pragma once

namespace combat {
class StatsFactory;
}
namespace model {
class Hero;
}

namespace creatures {

class HeroBody;

// From now on, the body in the dungeon has the level, skills, gear and companion of this hero of the account.
void SyncWithHero(HeroBody& body, model::Hero& hero, const combat::StatsFactory& factory);

// Sets the sounds of the body. Those of attacks and hits depend on the weapon and armour that the hero wears. If `hero`
// is null, the body only gets the default sounds.
void UpdateHeroSounds(const HeroBody& body, const model::Hero* hero);

}  // namespace creatures
