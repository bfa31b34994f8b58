#include "game/tutorial/Effects.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/account/Player.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/model/save/Save.h"
#include "game/shop/Shop.h"
#include "game/ui/screens/settings/RateusWindows.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

using app::App;
using config::GearTypeEnum;
using config::RarityEnum;

namespace {

void TopUpGold(model::Character& hero, int amount, std::string_view reason) {
  hero.ChangeSoft(std::max(0, amount - hero.Soft), reason);
}

// Pays for what a lesson makes players buy, so that it costs them nothing. If the lesson is repeated, for example after
// a restart, they only get what they lack. Otherwise, restarts would multiply the gold.
void GivePresent(model::Character& hero, int gold, std::string_view reason) {
  std::vector<std::string>& presents = App::Data().Player().Record().Presents;
  const bool isRepeated = std::ranges::find(presents, reason) != presents.end();
  if (isRepeated) return TopUpGold(hero, gold, reason);
  presents.emplace_back(reason);
  hero.ChangeSoft(gold, reason);
}

void GivePlainGloves(model::Character& hero) {
  const model::ItemFactory items(hero.Context().stuff);
  hero.Gain(items.GetGear(GearTypeEnum::Armguard, RarityEnum::Common, 1, {hero.Class, hero.Sex}), "lesson");
}

void PrepareShop(model::Character& hero) {
  shop::ItemProductsHolder& market = app::Session<shop::Shop>().Market;
  market.ResetLuck();
  market.ReplaceItems();
  GivePresent(hero, market.GetProducts().front().LowestPrice() + market.ShopRefreshPrice(),
              "tutorial_shop_add_gold_without_offline_result");
}

void GiveCraftingMaterials(model::Character& hero) {
  const model::CraftStuff craft(hero.Context().stuff);
  const int gold = craft.GetCraftingCost(GearTypeEnum::Weapon, RarityEnum::Legendary, hero.Level()).Soft;
  GivePresent(hero, gold, "tutorial_craft_add_resources");
  model::Workshop(hero).AddResourcesToCraftItem(GearTypeEnum::Weapon, RarityEnum::Legendary, hero.Level());
}

void GiveGemAndGold(model::Character& hero) {
  constexpr std::string_view reason = "tutorial_socceting_add_resources";
  hero.Gain(*model::ItemFactory(hero.Context().stuff).GetGem(model::Gem::GemTypeEnum::Strength, 1), reason);
  const model::SlotInfo& weapon = hero.Equipment.At(GearTypeEnum::Weapon);
  const bool isOpen = weapon.Sockets.front().WasUnlocked;
  if (!isOpen) GivePresent(hero, model::CraftStuff(hero.Context().stuff).SocketSlotRequiredSoft(weapon), reason);
}

void FillPortal(model::Character& hero) {
  hero.CurrentScrolls = App::Game().Location()->ScrollsAmount;
  App::Game().OnScrollFound.Raise();
}

}  // namespace

void Apply(Effect effect) {
  model::Character& hero = App::Data().Hero();
  switch (effect) {
    case Effect::None:
      return;
    case Effect::GiveScrolls:
      return FillPortal(hero);
    case Effect::GiveSkillGold:
      return TopUpGold(hero, 100, "tutorial_skill_upgrading");  // tables_tool checks that this is enough
    case Effect::GivePlainGloves:
      return GivePlainGloves(hero);
    case Effect::GiveGlovesIfNone:
      if (hero.Inventory.Gears().empty()) GivePlainGloves(hero);
      return;
    case Effect::PrepareShop:
      return PrepareShop(hero);
    case Effect::GiveRestockGold:
      return TopUpGold(hero, app::Session<shop::Shop>().Market.ShopRefreshPrice(), "tutorial_shop_refresh");
    case Effect::GiveSharpeningMaterials:
      return model::Workshop(hero).AddResourcesToSharpenSlot(GearTypeEnum::Weapon);
    case Effect::GiveCraftingMaterials:
      return GiveCraftingMaterials(hero);
    case Effect::GiveGemAndGold:
      return GiveGemAndGold(hero);
    case Effect::OpenSkills:
      return App::FSM().Event(app::Event::ShowSkills);
    case Effect::StartPromotion:
      return app::Session<shop::Shop>().Promotions.StartPromotionOnShopUnlock();
    case Effect::AskForRating:
      app::Session<ui::GuiManager>().ShowPopup<ui::RateusWindows>();
  }
}

}  // namespace tutorial
