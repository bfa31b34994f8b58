#include "game/tutorial/Effects.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/model/account/Account.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Workshop.h"
#include "game/model/save/Save.h"
#include "game/shop/Goods.h"
#include "game/shop/Shop.h"
#include "game/ui/screens/settings/RatingWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

using app::App;
using config::GearTypeEnum;
using config::RarityEnum;

namespace {

void TopUpGold(model::Hero& hero, int amount, std::string_view reason) {
  hero.ChangeGold(std::max(0, amount - hero.Gold()), reason);
}

// Pays for what a lesson makes players buy, so that it costs them nothing. If the lesson is repeated, for example after
// a restart, they only get what they lack. Otherwise, restarts would multiply the gold.
void GivePresent(model::Hero& hero, int gold, std::string_view reason) {
  std::vector<std::string>& presents = App::SavedGame().Account().Record().presents;
  const bool isRepeated = std::ranges::find(presents, reason) != presents.end();
  if (isRepeated) return TopUpGold(hero, gold, reason);
  presents.emplace_back(reason);
  hero.ChangeGold(gold, reason);
}

// The lesson points at the last gear in the bag. If the hero already has such a pair, for example because the lesson is
// repeated, the new one replaces it. Otherwise, restarts would multiply the gloves.
void GivePlainGloves(model::Hero& hero) {
  const model::ItemFactory items(hero.Context().tables);
  const auto gloves = items.GetGear(GearTypeEnum::Armguard, RarityEnum::Common, 1, {hero.playerClass, hero.sex});
  const auto gears = hero.inventory.Gears();
  const auto same = std::ranges::find_if(
      gears, [&](const auto& gear) { return gear->id == gloves->id && gear->Rarity() == gloves->Rarity(); });
  if (same != gears.end()) hero.inventory.TakeByInstance(**same);
  hero.Gain(gloves, "lesson");
}

// The cheap item that the player is told to buy is always the first one.
void OfferLessonItem() {
  shop::Market& market = app::Session<shop::Shop>().market;
  const model::MarketOffer& first = market.GetProducts().front();
  const bool isOnSale = first.id == shop::lessonProduct && !first.wasSold;
  if (!isOnSale) market.ReplaceItems();
}

void StartShopping(model::Hero& hero) {
  shop::Shop& shop = app::Session<shop::Shop>();
  const int price = shop.market.GetProducts().front().LowestPrice();
  GivePresent(hero, price, "tutorial_shop_add_gold_without_offline_result");
  shop.promotions.StartPromotionOnShopUnlock();
}

void GiveCraftingMaterials(model::Hero& hero) {
  const model::ItemPrices itemPrices(hero.Context().tables);
  const int gold = itemPrices.GetCraftingCost(GearTypeEnum::Weapon, RarityEnum::Legendary, hero.Level()).gold;
  GivePresent(hero, gold, "tutorial_craft_add_resources");
  model::Workshop(hero).AddResourcesToCraftItem(GearTypeEnum::Weapon, RarityEnum::Legendary, hero.Level());
}

void GiveGemAndGold(model::Hero& hero) {
  constexpr std::string_view reason = "tutorial_socceting_add_resources";
  const auto gem = model::ItemFactory(hero.Context().tables).GetGem(model::Gem::GemTypeEnum::Strength, 1);
  if (hero.resources.Peek(*gem) == 0) hero.Gain(*gem, reason);
  const model::GearSlot& weapon = hero.equipment.At(GearTypeEnum::Weapon);
  const bool isOpen = weapon.sockets.front().wasUnlocked;
  if (!isOpen) GivePresent(hero, model::ItemPrices(hero.Context().tables).SocketPrice(weapon), reason);
}

}  // namespace

void Apply(Effect effect) {
  App::SavedGame().SaveInUpdate();  // otherwise, players who quit now would get the same again
  model::Hero& hero = App::SavedGame().Hero();
  switch (effect) {
    case Effect::None:
      return;
    case Effect::GiveScrolls:
      return hero.SetScrolls(App::Game().Location()->scrollsAmount);
    case Effect::GiveSkillGold:
      return TopUpGold(hero, 100, "tutorial_skill_upgrading");  // tables_tool checks that this is enough
    case Effect::GivePlainGloves:
      return GivePlainGloves(hero);
    case Effect::OfferLessonItem:
      return OfferLessonItem();
    case Effect::StartShopping:
      return StartShopping(hero);
    case Effect::GiveSharpeningMaterials:
      return model::Workshop(hero).AddResourcesToSharpenSlot(GearTypeEnum::Weapon);
    case Effect::GiveCraftingMaterials:
      return GiveCraftingMaterials(hero);
    case Effect::GiveGemAndGold:
      return GiveGemAndGold(hero);
    case Effect::AskForRating:
      app::Session<ui::GuiManager>().ShowPopup<ui::RatingWindow>();
  }
}

}  // namespace tutorial
