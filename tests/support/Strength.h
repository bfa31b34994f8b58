#pragma once

namespace combat {
class HeroStats;
}

// Measures how strong a hero is, to compare the same hero with different gear: the damage dealt per second, times the
// damage it takes to kill them. Includes skills, critical hits and everything that reduces damage, but no randomness.
// The enemy is an average monster. For a fight against another hero, use `combat::SecondsToDefeat`.
double Strength(const combat::HeroStats& hero);
