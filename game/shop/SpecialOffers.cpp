#include "game/shop/SpecialOffers.h"

#include <algorithm>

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

namespace {

constexpr ProductClassEnum byPriority[] = {ProductClassEnum::Companion, ProductClassEnum::SpecialEquipmentSet};

// With a discount, these sets come before those for higher levels.
bool IsPreferred(const SpecialOffersMap* offer) {
  constexpr std::string_view sets[] = {"special_offer_set_dwarf_tier5_2", "special_offer_set_drow_tier5_2"};
  return offer->Discount > 0 && std::ranges::count(sets, offer->ID) > 0;
}

}  // namespace

SpecialOffers::SpecialOffers(model::Player& account, SpecialProductsHolder& products)
    : hero(account.GetSelectedCharacter()), products(products) {
  CollectOffers(account);
  ResumeActiveOffers();
  ExtendLastOffer();
  RepeatEndedOffers();
  for (const Offer& offer : offers) ListenTo(offer);
}

void SpecialOffers::CollectOffers(model::Player& account) {
  const config::StuffTables& stuff = hero.Context().stuff;
  const auto productOf = [&](const SpecialOffersMap* map) -> const SpecialProductsMap& {
    return stuff.SpecialShopProducts.At(map->SpecialShopProductID);
  };
  const auto getTimer = [&](const SpecialOffersMap* map, const char* suffix, int maxSeconds) -> model::PTimer& {
    const std::string name = "specialoffer_" + hero.Id + "_" + map->ID + suffix;
    model::PTimer& timer = account.Timers.GetOrCreateTimer(foundation::CreateMD5(name));
    timer.SetMaxDuration(std::chrono::seconds(maxSeconds));
    return timer;
  };

  std::vector<const SpecialOffersMap*> byLevel;
  for (const auto& [id, map] : stuff.SpecialOffers) byLevel.push_back(&map);
  std::ranges::stable_sort(byLevel, {}, [&](const SpecialOffersMap* map) { return productOf(map).LevelRequired; });

  for (const SpecialOffersMap* map : byLevel) {
    if (!config::Includes(productOf(map).PlayerClass, hero.Class)) continue;
    const int longestRun = std::max(map->Duration, map->RestoreTime);
    offers.push_back({.map = *map,
                      .product = productOf(map),
                      .duration = getTimer(map, "_duration", longestRun),
                      .cooldown = getTimer(map, "_cooldown", map->Cooldown)});
  }
}

void SpecialOffers::ListenTo(const Offer& offer) {
  Listen(offer.duration.OnEnded, [this, &offer] {
    if (IsActive(offer)) OnTimeIsUp(offer);
  });
  Listen(offer.cooldown.OnEnded, [this, &offer] {
    if (CanReturn(offer)) Activate(offer, offer.map.Duration);
  });
  Listen(products.OnProductBought, [this, &offer](const std::string& product) {
    if (product == offer.product.ID && IsActive(offer)) Deactivate(offer);
  });
}

// The start of the game

// Also ends offers whose time has run out since the game was closed.
void SpecialOffers::ResumeActiveOffers() {
  for (const Offer& offer : offers) {
    if (!IsActive(offer)) continue;
    if (offer.duration.IsRunning()) {
      products.EnableOffer(offer.product.ID);
    } else {
      Deactivate(offer);
    }
  }
}

void SpecialOffers::ExtendLastOffer() {
  const Offer* last = nullptr;
  for (const Offer& offer : offers) {
    const bool canBeExtended = CanReturn(offer) && !FindRecord(offer)->ExpiredInGame && offer.map.RestoreTime > 0;
    if (!canBeExtended) continue;
    if (!last || offer.duration.EndTime() > last->duration.EndTime()) last = &offer;
  }
  if (last) Activate(*last, last->map.RestoreTime);
}

void SpecialOffers::RepeatEndedOffers() {
  for (const Offer& offer : offers) {
    if (!CanReturn(offer) || offer.cooldown.IsRunning()) continue;
    const bool hasReturnedTooOften = FindRecord(offer)->CooldownCount >= offer.map.CooldownTotalCount;
    if (!hasReturnedTooOften) Activate(offer, offer.map.Duration);
  }
}

// The state of an offer

model::save::SpecialOffer* SpecialOffers::FindRecord(const Offer& offer) const {
  auto& saved = hero.Record().SpecialOffers;
  if (!saved) return nullptr;
  const auto found = std::ranges::find(saved->ViewedOffers, offer.map.ID, &model::save::SpecialOffer::ID);
  return found == saved->ViewedOffers.end() ? nullptr : &*found;
}

model::save::SpecialOffer& SpecialOffers::GetOrCreateRecord(const Offer& offer) {
  hero.Context().MarkChanged();
  if (auto* record = FindRecord(offer)) return *record;
  auto& saved = hero.Record().SpecialOffers;
  if (!saved) saved.emplace();
  return saved->ViewedOffers.emplace_back(model::save::SpecialOffer{.ID = offer.map.ID});
}

SpecialOffers::State SpecialOffers::StateOf(const Offer& offer) const {
  const model::save::SpecialOffer* record = FindRecord(offer);
  if (!record) return State::New;
  if (record->IsActive) return State::Active;
  const bool hasEverRun = offer.duration.EndTime() != engine::DateTime();
  return hasEverRun ? State::Ended : State::Skipped;
}

// Players can also buy a product at full price after its offer has ended.
bool SpecialOffers::CanReturn(const Offer& offer) const {
  return StateOf(offer) == State::Ended && !products.WasProductBought(offer.product.ID);
}

void SpecialOffers::Activate(const Offer& offer, int seconds) {
  offer.duration.Start(std::chrono::seconds(seconds));
  GetOrCreateRecord(offer).IsActive = true;
  products.EnableOffer(offer.product.ID);
  OnOffersModified.RaiseSafely();
}

void SpecialOffers::Deactivate(const Offer& offer) {
  GetOrCreateRecord(offer).IsActive = false;
  products.DisableOffer(offer.product.ID);
  OnOffersModified.RaiseSafely();
}

void SpecialOffers::OnTimeIsUp(const Offer& offer) {
  model::save::SpecialOffer& record = GetOrCreateRecord(offer);
  record.ExpiredInGame = true;  // from now on, it returns after cooldowns and is never extended
  if (record.CooldownCount < offer.map.CooldownTotalCount) {
    ++record.CooldownCount;
    offer.cooldown.Start(std::chrono::seconds(offer.map.Cooldown));
  }
  Deactivate(offer);
}

// Choosing what to show

const SpecialProductsMap* SpecialOffers::StartNextOffer() {
  for (const ProductClassEnum kind : byPriority) {
    const Offer* offer = FindBest(kind);
    if (!offer || !IsWorthShowing(*offer)) continue;
    if (!IsActive(*offer)) Activate(*offer, offer->map.Duration);
    SkipOffersBefore(*offer);
    shownInSession.insert(offer->map.ID);
    return &offer->product;
  }
  return nullptr;
}

// The offer for the highest level that the hero has reached, unless there is a preferred one.
const SpecialOffers::Offer* SpecialOffers::FindBest(ProductClassEnum kind) const {
  const Offer* highest = nullptr;
  const Offer* preferred = nullptr;
  for (const Offer& offer : offers) {
    if (offer.product.ProductClass != kind || !products.IsProductAvailable(offer.product)) continue;
    highest = &offer;
    if (IsPreferred(&offer.map)) preferred = &offer;
  }
  return preferred ? preferred : highest;
}

bool SpecialOffers::IsWorthShowing(const Offer& offer) const {
  if (shownInSession.contains(offer.map.ID) || products.WasProductBought(offer.product.ID)) return false;
  return StateOf(offer) == State::New || StateOf(offer) == State::Active;
}

void SpecialOffers::SkipOffersBefore(const Offer& offer) {
  for (const Offer& skipped : offers) {
    if (&skipped == &offer) break;
    if (skipped.product.ProductClass == offer.product.ProductClass) GetOrCreateRecord(skipped);
  }
}

// Queries

// The order matters, because the Hall only shows the first offer of each kind.
std::vector<const SpecialOffersMap*> SpecialOffers::ActiveOffers() const {
  std::vector<const SpecialOffersMap*> active;
  for (const ProductClassEnum kind : byPriority) {
    std::vector<const SpecialOffersMap*> ofKind;
    for (const Offer& offer : offers) {
      if (offer.product.ProductClass == kind && IsActive(offer)) ofKind.push_back(&offer.map);
    }
    std::ranges::stable_partition(ofKind, IsPreferred);
    active.insert(active.end(), ofKind.begin(), ofKind.end());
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
