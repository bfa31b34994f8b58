#pragma once
#include <memory>
#include <vector>

#include "game/shop/SpecialOffer.h"

namespace shop {

// Starts special offers again after they have ended, unless the player has bought the product. An offer that ends
// during the game first cools down for some days. One that ends while the game is closed can start as soon as the
// player returns.
class OfferComebacks : public engine::Listener {
 public:
  // Create this when the player returns to the game.
  explicit OfferComebacks(const std::vector<std::unique_ptr<SpecialOffer>>& offers);
};

}  // namespace shop
