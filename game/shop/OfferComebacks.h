#pragma once
#include <memory>
#include <vector>

#include "game/shop/SpecialOffer.h"

namespace shop {

// Starts special offers again after they have ended, unless the player has bought the product.
//
// During the game, an offer comes back after a cooldown. Each offer has a limited number of comebacks, and a cooldown
// uses one up as soon as it begins. Example with two comebacks:
//   day 1: The offer ends and cools down for three days. One comeback is left.
//   day 4: The offer starts again, for a day.
//   day 5: The offer ends and cools down. No comeback is left.
//   day 8: The offer starts for the last time.
//
// Offers and cooldowns can also end while the game is closed. This is what happens when the player returns:
//   1. The offer that the player has just missed continues for its `RestoreTime`, such as an hour.
//   2. All other ended offers start again in full if they aren't cooling down and have a comeback left. This doesn't
//      use one up. In the example, players who are away on day 4 get the offer when they return. Those who are away
//      on day 8 don't, because no comeback is left.
class OfferComebacks : public engine::Listener {
 public:
  // Create this when the player returns to the game.
  explicit OfferComebacks(const std::vector<std::unique_ptr<SpecialOffer>>& offers);
};

}  // namespace shop
