#pragma once

namespace combat {
class CreatureFactory;
}
namespace model {
class Character;
}

namespace creatures {

class Player;

// From now on, the hero in the dungeon has the level, skills, gear and companion of this character of the account.
void SyncWithCharacter(Player& hero, model::Character& character, const combat::CreatureFactory& factory);

// The sound of a hit depends on the weapon and on the armour it meets. `character` may be null.
void UpdateHeroSounds(const Player& hero, const model::Character* character);

}  // namespace creatures
