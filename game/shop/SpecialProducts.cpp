/*
 * Works out which special products a hero can buy and under which store key, and hands them over.
 * Availability, discounts and ownership are derived on each call from the config tables and the
 * hero's saved record, so there is no second state to keep in step. `Give` writes to that record:
 * once a product is listed there as bought, it leaves the shop list and its offer no longer
 * counts. Sets are rolled from a fixed seed, so `GiveSet` can create them anew instead of storing
 * what the player saw.
 */
#include "game/shop/SpecialProducts.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "game/config/ItemRecords.h"
#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/MD5.h"
#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/save/Save.h"

namespace shop {

using config::SpecialProductsRow;

namespace {

// Heroes can't buy a product that they have outgrown. But it may still arrive as a gift from a server, or after a
// purchase on another machine.
bool HasOutgrown(const model::Hero& hero, const SpecialProductsRow& product) {
  // A maximum of 0 means that there is no limit. The maximum itself is already too high: with 20,
  // the product is sold up to level 19.
  return product.LevelRequiredMax > 0 && hero.Level() >= product.LevelRequiredMax;
}

// True if the hero has this companion, or a better one. The better a companion, the higher the level from which they
// are sold.
bool HasCompanionAsGood(const model::Hero& hero, const SpecialProductsRow& product) {
  // Only companions in this table can be compared. If the hero's own isn't in it, the result is
  // false. With a companion sold from level 20, a product from level 10 counts as owned, and one
  // from level 30 doesn't.
  for (const auto& [id, other] : hero.Context().tables.specialShopProducts) {
    const bool isHerosCompanion = other.Parameter == hero.CompanionID();
    if (isHerosCompanion && other.LevelRequired >= product.LevelRequired) return true;
  }
  return false;
}

}  // namespace

std::vector<const SpecialProductsRow*> SpecialProducts::FilteredShopListProducts() const {
  std::vector<const SpecialProductsRow*> products;
  for (const auto& [id, product] : hero.Context().tables.specialShopProducts) {
    if (IsProductAvailable(product) && !WasProductBought(id)) products.push_back(&product);
  }
  // Discounted products move to the front. The partition is stable, so both groups keep the order
  // of the table.
  std::ranges::stable_partition(products, [this](const auto* product) { return IsOffered(product->ID); });
  return products;
}

const SpecialProductsRow* SpecialProducts::FindByKey(const std::string& key) const {
  for (const auto& [id, product] : hero.Context().tables.specialShopProducts) {
    // The discounted key is found even when no offer is active, so an order that outlasts its
    // offer still leads to its product.
    if (product.Key == key || product.SpecialOffersDiscountKey == key) return &product;
  }
  return nullptr;
}

bool SpecialProducts::IsProductAvailable(const SpecialProductsRow& product) const {
  const bool isCompanion = product.ProductClass == config::ProductClassEnum::Companion;
  if (isCompanion && HasCompanionAsGood(hero, product)) return false;  // they would pay for nothing
  if (!config::Includes(product.PlayerClass, hero.playerClass)) return false;
  if (!product.ProductRequired.empty() && !WasProductBought(product.ProductRequired)) return false;
  return hero.Level() >= product.LevelRequired && !HasOutgrown(hero, product);
}

bool SpecialProducts::WasProductBought(const std::string& productId) const {
  const auto& bought = hero.Record().specialShop;
  return bought && std::ranges::count(bought->boughtProductIDs, productId) > 0;
}

bool SpecialProducts::HeroHas(const SpecialProductsRow& product) const {
  const bool isCompanion = product.ProductClass == config::ProductClassEnum::Companion;
  // A better companion makes a lesser one count as owned, even if that one was never bought.
  return isCompanion ? HasCompanionAsGood(hero, product) : WasProductBought(product.ID);
}

std::vector<std::shared_ptr<model::Gear>> SpecialProducts::GetProductEquipmentSet(
    const SpecialProductsRow& product) const {
  const config::Tables& tables = hero.Context().tables;
  const config::SpecialEquipmentSetsRow& set = tables.specialEquipmentSets.At(product.Parameter);
  const model::ItemFactory factory(tables);
  engine::Random random = foundation::RandomFor(hero.id + set.ID);  // so that players get exactly what the window shows
  std::vector<std::shared_ptr<model::Gear>> gears;
  // The pieces draw from the same `random` in turn. Another order, or a draw for an empty slot,
  // would change the attributes of the pieces that follow.
  for (const std::string* id :
       {&set.Helmet, &set.BodyArmor, &set.Armguard, &set.Pants, &set.Weapon, &set.Offhand, &set.Amulet, &set.Ring}) {
    if (id->empty()) continue;
    const config::EquipmentTiersRow& row = tables.equipments.At(*id);
    auto attributes = factory.GetRandomAttributes(row.Type, set.Rarity, row.ItemLvl, random);
    gears.push_back(factory.GetGear(row, set.Rarity, std::move(attributes)));
  }
  return gears;
}

bool SpecialProducts::IsOffered(const std::string& productId) const {
  const auto& offers = hero.Record().specialOffers;
  if (!offers || WasProductBought(productId)) return false;
  return std::ranges::any_of(offers->viewedOffers, [&](const model::save::SpecialOffer& offer) {
    // A saved offer whose row is no longer in the tables is passed over.
    const config::SpecialOffersRow* row = hero.Context().tables.specialOffers.Find(offer.id);
    return offer.isActive && row && row->SpecialShopProductID == productId;
  });
}

const std::string& SpecialProducts::KeyOf(const SpecialProductsRow& product) const {
  return IsOffered(product.ID) ? product.SpecialOffersDiscountKey : product.Key;
}

void SpecialProducts::GiveSet(const SpecialProductsRow& product) {
  const bool isLate = HasOutgrown(hero, product);
  for (const auto& gear : GetProductEquipmentSet(product)) {
    // Only a late set is compared piece by piece. Otherwise each piece is put on, even in place of
    // a stronger one, which then goes to the bag.
    const bool isTooWeak = isLate && !hero.equipment.IsBeatenBy(*gear);
    std::shared_ptr<model::Gear> spare = gear;
    if (!isTooWeak) {
      gear->isViewedByPlayer.SetValue(true);
      spare = hero.equipment.PutOn(gear);  // what the hero wore before; null if that was nothing
    }
    if (!spare) continue;
    spare->isViewedByPlayer.SetValue(false);  // so that the bag marks it as new
    hero.inventory.Put(spare);
  }
}

bool SpecialProducts::Give(const SpecialProductsRow& product) {
  const bool isCompanion = product.ProductClass == config::ProductClassEnum::Companion;
  // Has to be checked before `SetCompanionID`. Afterwards, the hero has this very companion, and a
  // new one would look useless, too.
  const bool isUseless = isCompanion && HasCompanionAsGood(hero, product);
  if (!isCompanion)
    GiveSet(product);
  else if (!isUseless)
    hero.SetCompanionID(product.Parameter);

  auto& bought = hero.Record().specialShop;
  if (!bought) bought.emplace();
  // A useless companion is listed as well, which opens up the products that require it.
  bought->boughtProductIDs.push_back(product.ID);
  hero.Context().MarkChanged();
  return !isUseless;
}

}  // namespace shop
