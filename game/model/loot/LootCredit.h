#pragma once
#include "game/model/loot/LootRecipient.h"

namespace model {

// Ordinary monsters don't drop something each time. Instead, the worth of each monster is saved up until it is enough
// for gear or gold. A monster is worth as many points as it gives experience. One half of them is saved for gear, the
// other half for gold:
// - Gear has a price. As soon as the credit exceeds the price of an average piece, it pays for one.
// - Gold drops in heaps. As soon as the credit exceeds the worth of an average monster, it drops as a heap, with one
//   gold for each point.
class LootCredit {
 public:
  explicit LootCredit(const config::Tables& tables) : tables(tables) {}

  void SetLevel(int level);  // of the monsters and the gear; call this first
  void Add(int worth, const LootRecipient& recipient);

  bool PayForGear();   // pays for one piece; false if the credit isn't enough
  int TakeGearRest();  // what is left for gear, in gold
  int TakeGold();      // 0 if the credit isn't enough for a heap

  // In points. Only whole points can be taken as gold, so the fractions stay here.
  float forGear = 0, forGold = 0;

 private:
  const config::Tables& tables;
  float gearPrice = 0;     // of an average piece
  float monsterWorth = 0;  // of an average monster
};

}  // namespace model
