#pragma once
#include <memory>
#include <vector>

#include "game/shop/SpecialOffer.h"

namespace shop {

// Starts special offers again after they have ended, unless the player has bought the product:
// - If an offer ends during the game, it starts again after a cooldown of some days.
// - If it ends while the game is closed, it starts again when the player returns.
class OfferComebacks : public engine::Listener {
 public:
  // Create this when the player returns to the game.
  explicit OfferComebacks(const std::vector<std::unique_ptr<SpecialOffer>>& offers);
};

}  // namespace shop
