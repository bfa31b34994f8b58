#pragma once
#include <optional>

namespace model {

class Hero;

// Quests and the wheel pay soul shards, which heroes sharpen their gear with. Once a hero has enough to sharpen every
// slot as far as possible, more shards would be worthless. So they get crystals instead.
//
// Returns the crystals for so many shards, or nothing as long as the hero needs the shards.
std::optional<int> CrystalsInsteadOfSouls(int souls, const Hero& hero);

}  // namespace model
