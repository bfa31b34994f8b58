#pragma once
#include <memory>
#include <vector>

#include "game/shop/SpecialOffer.h"

namespace shop {

// Starts special offers again after they have ended, unless the player has bought the product.
//
// An offer that ends during the game cools down for some days and then starts again. Each offer has a limited number of
// cooldowns. After the last one, it starts once more, but only if the player is in the game at that moment.
//
// Offers and cooldowns can also end while the game is closed. This is what happens when the player returns:
//
// | The offer has ended and ... | What happens                 |
// |-----------------------------|------------------------------|
// | is still cooling down       | It starts after the cooldown |
// | has a cooldown left         | It starts now                |
// | has had its last cooldown   | It never starts again        |
//
// There is one exception. Of the offers that have ended while the game was closed, the last one only starts for its
// `RestoreTime`, such as an hour.
class OfferComebacks : public engine::Listener {
 public:
  // Create this when the player returns to the game.
  explicit OfferComebacks(const std::vector<std::unique_ptr<SpecialOffer>>& offers);
};

}  // namespace shop
