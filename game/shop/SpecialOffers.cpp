#include "game/shop/SpecialOffers.h"

#include <algorithm>
#include <map>

#include "game/config/StuffTables.h"
#include "game/foundation/Texts.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/shop/SpecialProductsHolder.h"

namespace shop {

using config::ProductClassEnum;
using config::SpecialOffersMap;
using config::SpecialProductsMap;

constexpr ProductClassEnum byPriority[] = {ProductClassEnum::Companion, ProductClassEnum::SpecialEquipmentSet};

// With a discount, these sets come before those for higher levels.
static bool IsPreferred(const SpecialOffersMap* offer) {
  constexpr std::string_view sets[] = {"special_offer_set_dwarf_tier5_2", "special_offer_set_drow_tier5_2"};
  return offer->Discount > 0 && std::ranges::count(sets, offer->ID) > 0;
}

SpecialOffers::SpecialOffers(model::Player& account, SpecialProductsHolder& products)
    : hero(account.GetSelectedCharacter()), products(products) {
  const config::StuffTables& stuff = hero.Context().stuff;
  std::multimap<int, const SpecialOffersMap*> byLevel;
  for (const auto& [id, map] : stuff.SpecialOffers)
    byLevel.emplace(stuff.SpecialShopProducts.At(map.SpecialShopProductID).LevelRequired, &map);
  for (const auto& [level, map] : byLevel) {
    const SpecialProductsMap& product = stuff.SpecialShopProducts.At(map->SpecialShopProductID);
    if (!config::Includes(product.PlayerClass, hero.Class)) continue;
    const auto getTimer = [&](const char* suffix, int maxSeconds) -> model::PTimer& {
      const std::string name = "specialoffer_" + hero.Id + "_" + map->ID + suffix;
      model::PTimer& timer = account.Timers.GetOrCreateTimer(foundation::CreateMD5(name));
      timer.SetMaxDuration(std::chrono::seconds(maxSeconds));
      return timer;
    };
    offers.push_back({*map, product, getTimer("_duration", std::max(map->Duration, map->RestoreTime)),
                      getTimer("_cooldown", map->Cooldown)});
  }
  CheckActiveOffers();
  Restore();
  RepeatEndedOffers();
  for (const Offer& offer : offers) ListenTo(offer);
}

void SpecialOffers::ListenTo(const Offer& offer) {
  Listen(offer.duration.OnEnded, [this, &offer] {
    if (IsActive(offer)) Expire(offer);
  });
  Listen(offer.cooldown.OnEnded, [this, &offer] {
    if (HasRunOut(offer)) Activate(offer, offer.map.Duration);
  });
  Listen(products.OnProductBought, [this, &offer](const std::string& product) {
    if (product == offer.product.ID && IsActive(offer)) Deactivate(offer);
  });
}

// Saved state

model::save::SpecialOffer* SpecialOffers::Find(const Offer& offer) const {
  auto& record = hero.Record().SpecialOffers;
  if (!record) return nullptr;
  const auto found = std::ranges::find(record->ViewedOffers, offer.map.ID, &model::save::SpecialOffer::ID);
  return found == record->ViewedOffers.end() ? nullptr : &*found;
}

model::save::SpecialOffer& SpecialOffers::GetOrCreate(const Offer& offer) {
  hero.Context().MarkChanged();
  if (auto* saved = Find(offer)) return *saved;
  auto& record = hero.Record().SpecialOffers;
  if (!record) record.emplace();
  return record->ViewedOffers.emplace_back(model::save::SpecialOffer{.ID = offer.map.ID});
}

bool SpecialOffers::IsActive(const Offer& offer) const {
  const auto* saved = Find(offer);
  return saved && saved->IsActive;
}

// False for offers that were skipped and never ran, and for products bought at full price in the meantime.
bool SpecialOffers::HasRunOut(const Offer& offer) const {
  return Find(offer) && !IsActive(offer) && offer.duration.EndTime() != engine::DateTime() &&
         !products.WasProductBought(offer.product.ID);
}

// Startup

void SpecialOffers::CheckActiveOffers() {
  for (const Offer& offer : offers) {
    if (!IsActive(offer)) continue;
    if (offer.duration.IsRunning())
      products.EnableOffer(offer.product.ID);
    else
      Deactivate(offer);
  }
}

void SpecialOffers::Restore() {
  const Offer* last = nullptr;
  for (const Offer& offer : offers) {
    if (!HasRunOut(offer) || Find(offer)->ExpiredInGame || offer.map.RestoreTime == 0) continue;
    if (!last || offer.duration.EndTime() > last->duration.EndTime()) last = &offer;
  }
  if (last) Activate(*last, last->map.RestoreTime);
}

void SpecialOffers::RepeatEndedOffers() {
  for (const Offer& offer : offers) {
    const bool hasRested = HasRunOut(offer) && !offer.cooldown.IsRunning();
    if (hasRested && Find(offer)->CooldownCount < offer.map.CooldownTotalCount) Activate(offer, offer.map.Duration);
  }
}

// Starting and ending offers

void SpecialOffers::Activate(const Offer& offer, int seconds) {
  offer.duration.Start(std::chrono::seconds(seconds));
  GetOrCreate(offer).IsActive = true;
  products.EnableOffer(offer.product.ID);
  OnOffersModified.RaiseSafely();
}

void SpecialOffers::Deactivate(const Offer& offer) {
  GetOrCreate(offer).IsActive = false;
  products.DisableOffer(offer.product.ID);
  OnOffersModified.RaiseSafely();
}

void SpecialOffers::Expire(const Offer& offer) {
  model::save::SpecialOffer& saved = GetOrCreate(offer);
  saved.ExpiredInGame = true;
  if (saved.CooldownCount < offer.map.CooldownTotalCount) {
    ++saved.CooldownCount;
    offer.cooldown.Start(std::chrono::seconds(offer.map.Cooldown));
  }
  Deactivate(offer);
}

// Choosing what to show

// Looks only at the best available offer: a preferred one, otherwise the one for the highest level. Null if the player
// has already seen it or doesn't need it.
const SpecialOffers::Offer* SpecialOffers::FindAvailable(ProductClassEnum kind) const {
  const Offer* best = nullptr;
  for (const Offer& offer : offers) {
    if (offer.product.ProductClass != kind || !products.IsProductAvailable(offer.product)) continue;
    if (!best || !IsPreferred(&best->map) || IsPreferred(&offer.map)) best = &offer;
  }
  if (!best || shown.contains(best->map.ID) || products.WasProductBought(best->product.ID)) return nullptr;
  const bool isNew = !Find(*best);
  return isNew || IsActive(*best) ? best : nullptr;
}

const SpecialProductsMap* SpecialOffers::StartNextOffer() {
  for (const ProductClassEnum kind : byPriority) {
    const Offer* taken = FindAvailable(kind);
    if (!taken) continue;
    if (!IsActive(*taken)) Activate(*taken, taken->map.Duration);
    for (const Offer& skipped : offers) {  // offers for lower levels are skipped for good
      if (&skipped == taken) break;
      if (skipped.product.ProductClass == kind) GetOrCreate(skipped);
    }
    shown.insert(taken->map.ID);
    return &taken->product;
  }
  return nullptr;
}

std::vector<const SpecialOffersMap*> SpecialOffers::ActiveOffers() const {
  std::vector<const SpecialOffersMap*> active;
  for (const ProductClassEnum kind : byPriority) {
    const auto first = std::ssize(active);
    for (const Offer& offer : offers) {
      if (offer.product.ProductClass == kind && IsActive(offer)) active.push_back(&offer.map);
    }
    std::stable_partition(active.begin() + first, active.end(), IsPreferred);
  }
  return active;
}

const SpecialOffersMap* SpecialOffers::GetActiveOffer(const std::string& productId) const {
  const auto active = ActiveOffers();
  const auto found = std::ranges::find(active, productId, &SpecialOffersMap::SpecialShopProductID);
  return found == active.end() ? nullptr : *found;
}

engine::TimeSpan SpecialOffers::LeftTime(const SpecialOffersMap& offer) const {
  const auto found = std::ranges::find(offers, &offer, [](const Offer& candidate) { return &candidate.map; });
  return found == offers.end() ? engine::TimeSpan() : std::max(found->duration.LeftTime(), engine::TimeSpan());
}

}  // namespace shop
