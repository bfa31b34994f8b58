#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 8, the player buys an item in the shop. They only get the gold for it when they are about to pay.
// Otherwise, they could spend it elsewhere, and would get it again.
std::vector<Step> lessons::Shop() {
  const std::vector<Step> lesson = {
      {.id = openShop,
       .effect = Effect::OfferLessonItem,
       .control = "HallScreen/Shop",
       .isDark = true,
       .text = "go_shop",
       .transitions = {{Opened("Shop"), buyItem}}},
      {.id = buyItem,
       .control = "Market/Cards/Good/Buy",
       .isDark = true,
       .text = "shop_info",
       .transitions = {{Pressed, confirmPurchase}}},
      {.id = confirmPurchase,
       .effect = Effect::StartShopping,
       .control = "ConfirmBuyWindow/Content/Buttons/Buy",
       .isDark = true,
       .transitions = {{Closed("ConfirmBuyWindow"), sharpeningStart.wait}}},
  };
  return LessonInHall({.level = 8, .ids = shopStart}, lesson);
}

}  // namespace tutorial
