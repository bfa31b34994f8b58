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

// Sets the sounds of the hero. Those of attacks and hits depend on the weapon and armour that the character wears. If
// `character` is null, the hero only gets the default sounds.
void UpdateHeroSounds(const Player& hero, const model::Character* character);

}  // namespace creatures
