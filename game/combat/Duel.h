#pragma once

namespace combat {

class HeroStats;
class Skill;

// Estimates how long one hero would need to defeat another, in seconds. Use it to compare heroes.
//
// It adds up the damage that the attacker does in 12 seconds, with their skills and with basic attacks between them.
// Armour, evasion and resistances reduce this damage. If it is half of the target's life, the attacker needs 24
// seconds.
//
// The way to the target, potions, stuns and shields don't count. So real fights take longer.
double SecondsToDefeat(const HeroStats& target, const HeroStats& attacker);

// What all hits of a skill do to one target without critical hits, resistances and burns.
double SkillDamage(const HeroStats& hero, const Skill& skill);

}  // namespace combat
