#pragma once

namespace config {
class StuffStorage;
}

namespace model {

class Character;

// For whoever starts right in a dungeon, and for tests: puts a new hero where one of this level stands who has kept up
// with the dungeons.
void MakeTypicalHero(Character& hero, int level, const config::StuffStorage& stuff);

// Rare pieces of the level in all slots, sharpened as far as he may, with the gems that his gold has paid for.
void TypicalGear(Character& hero, int level, const config::StuffStorage& stuff);

}  // namespace model
