#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 8, the player buys an item in the shop. They get the gold for it.
std::vector<Step> lessons::Shop() {
  const std::vector<Step> lesson = {
      {.id = openShop,
       .effect = Effect::PrepareShop,
       .control = "HallScreen/Shop",
       .isDark = true,
       .text = "go_shop",
       .transitions = {{Opened("Shop"), buyItem}, {InDungeon, shopStart.leaveRun}}},
      {.id = buyItem,
       .effect = Effect::StartPromotion,
       .control = "Market/Cards/Good/Buy",
       .isDark = true,
       .text = "shop_info",
       .transitions = {{Pressed, confirmPurchase}, {InHall, openShop}, {InDungeon, shopStart.leaveRun}}},
      {.id = confirmPurchase,
       .control = "ConfirmBuyWindow/Content/Buttons/Buy",
       .isDark = true,
       .transitions = {{Closed("ConfirmBuyWindow"), sharpeningStart.wait}}},
  };
  return Join({StartLesson({.level = 8, .ids = shopStart, .firstStep = openShop}), lesson});
}

}  // namespace tutorial
