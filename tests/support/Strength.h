#pragma once

namespace combat {
class PlayerModel;
class Skill;
}  // namespace combat

// Measures how strong a hero is, to compare the same hero with different gear: the damage dealt per second, times the
// damage it takes to kill them. Includes skills, critical hits and everything that reduces damage, but no randomness.
double Strength(const combat::PlayerModel& hero);

// What all hits of a skill do to one target without critical hits, resistances and burns.
double SkillDamage(const combat::PlayerModel& hero, const combat::Skill& skill);
