#pragma once

namespace combat {

class HeroStats;
class Skill;

// Estimates how long one hero would need to defeat another, in seconds. It includes skills, critical hits and
// everything that reduces damage, but neither the way to the target nor potions, stuns and shields. So real fights take
// longer. Use it to compare heroes.
double SecondsToDefeat(const HeroStats& target, const HeroStats& attacker);

// What all hits of a skill do to one target without critical hits, resistances and burns.
double SkillDamage(const HeroStats& hero, const Skill& skill);

}  // namespace combat
