#pragma once

namespace config {

// Zergs are weak monsters that come in swarms. Champions aren't used. The numbers are part of the tables' format.
enum class MonsterType { Melee = 0, Range = 1, Heavy = 2, Boss = 4, Champion = 5, Zerg = 3 };

// The family a monster belongs to.
enum class MonsterClass {
  Kobolt,
  Trolls,
  Spider,
  Goblin,
  Lizard,
  Sewers,
  Rat,
  Molerat,
  Dikobraz,  // porcupines
  Leach,
  Rabbit,
  Slime,
  IceBeasts,
  Undead,
  Special
};

}  // namespace config
