#pragma once

namespace tutorial {

// What a step does when it begins, mostly to make sure that the player can follow the lesson
enum class Effect {
  None,
  GiveScrolls,              // as many as the portal needs
  GiveSkillGold,            // tops up to the price of a first skill upgrade
  GivePlainGloves,          // to recycle
  OfferLessonItem,          // replaces the shop's items, unless the one to buy is already on sale
  StartShopping,            // gives the gold to buy it, and starts a sale that lasts until midnight
  GiveSharpeningMaterials,  // whatever is missing to sharpen the weapon
  GiveCraftingMaterials,    // gold and missing materials for a legendary weapon of the hero's level
  GiveGemAndGold,           // a gem if the hero has none, and the gold to unlock a socket for it
  AskForRating,             // asks the player to rate the game
};

void Apply(Effect effect);  // for the current hero

}  // namespace tutorial
