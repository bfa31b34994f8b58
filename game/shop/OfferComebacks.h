#pragma once
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "game/shop/SpecialOffer.h"

namespace shop {

// Starts special offers again after they have ended, unless the player has bought the product:
// - If an offer ends during the game, it starts again after a cooldown of some days.
// - If it ends while the game is closed, it starts again when the player returns.
//
// Call this when the player returns to the game.
void BringBackOffers(const std::vector<std::unique_ptr<SpecialOffer>>& offers, engine::Listener& session);

}  // namespace shop
