#pragma once

namespace config {
struct StuffTables;
}

namespace model {

class Character;
class EquipmentInfo;
struct Wearer;

// For whoever starts right in a dungeon, and for tests: puts a new hero where one of this level stands who has kept up
// with the dungeons.
void MakeTypicalHero(Character& hero, int level, const config::StuffTables& stuff);

// Rare and unique pieces of the level, sharpened as far as he may, with the gems that his gold has paid for. Up to
// level 8 some slots are still those of a new hero.
void TypicalGear(EquipmentInfo& worn, Wearer wearer, int level, const config::StuffTables& stuff);

}  // namespace model
