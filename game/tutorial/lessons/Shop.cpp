#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/LessonStart.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 8, the player buys an item in the shop. Then they restock it.
std::vector<Step> lessons::Shop() {
  // Waits until the hero has reached the level, and then leads the player to the hall. If they go back to the dungeon
  // during the lesson, `shopStart.waitInRun` leads them to the hall again.
  const std::vector<Step> start = StartLesson({.level = 8, .ids = shopStart, .firstStep = prepareShop});

  Step resume = ResumeInHall(resumeRestocking, reopenShop);
  resume.resumeAt = resumeRestocking;  // already saved; only for analytics

  const std::vector<Step> lesson = {
      resume,
      {.id = prepareShop,
       .effect = Effect::PrepareShop,
       .resumeAt = shopStart.resume,
       .transitions = {{Immediately, openShop}}},
      {.id = openShop,
       .control = "HallScreen/Shop",
       .isDark = true,
       .text = "go_shop",
       .transitions = {{Opened("Shop"), buyItem}, {InDungeon, shopStart.waitInRun}}},
      {.id = buyItem,
       .effect = Effect::StartPromotion,
       .control = "Market/Cards/Good/Buy",
       .isDark = true,
       .text = "shop_info",
       .transitions = {{Pressed, confirmPurchase}, {InHall, openShop}, {InDungeon, shopStart.waitInRun}}},
      {.id = confirmPurchase,
       .control = "ConfirmBuyWindow/Content/Buttons/Buy",
       .isDark = true,
       .transitions = {{Closed("ConfirmBuyWindow"), restockShop}}},
      {.id = restockShop,
       .effect = Effect::GiveRestockGold,
       .control = "Supply/Buttons/Refresh",
       .isDark = true,
       .text = "shop_refrash",
       .resumeAt = resumeRestocking,
       .transitions = {{Pressed, endShop}}},
      {.id = endShop,
       .kind = Kind::Summary,
       .text = "shop_summary",
       .resumeAt = sharpeningStart.resume,
       .transitions = {{InDungeon, sharpeningStart.waitInRun}}},

      // The last session ended before the player had restocked the shop. So they come back to do that.
      {.id = reopenShop,
       .control = "HallScreen/Shop",
       .isDark = true,
       .text = "go_shop",
       .transitions = {{Opened("Shop"), restockShop}, {InDungeon, shopStart.waitInRun}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial
