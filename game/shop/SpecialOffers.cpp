#include "game/shop/SpecialOffers.h"

#include <algorithm>

#include "game/config/StuffTables.h"
#include "game/foundation/MD5.h"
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

// Usually, the best offer is the one for the highest level. But as long as these sets have a discount, they are better
// than all others.
bool IsPreferred(const SpecialOffersMap& offer) {
  constexpr std::string_view sets[] = {"special_offer_set_dwarf_tier5_2", "special_offer_set_drow_tier5_2"};
  return offer.Discount > 0 && std::ranges::count(sets, offer.ID) > 0;
}

}  // namespace

SpecialOffers::SpecialOffers(model::Player& account, SpecialProductsHolder& products)
    : hero(account.GetSelectedCharacter()), products(products) {
  CollectOffers(account);
  ContinueActiveOffers();
  BringBackEndedOffers();
  for (const Offer& offer : offers) ListenTo(offer);
}

void SpecialOffers::CollectOffers(model::Player& account) {
  const config::StuffTables& stuff = hero.Context().stuff;
  const auto getTimer = [&](const SpecialOffersMap& row, const char* suffix, int maxSeconds) -> model::PTimer& {
    const std::string name = "specialoffer_" + hero.Id + "_" + row.ID + suffix;
    model::PTimer& timer = account.Timers.GetOrCreateTimer(foundation::CreateMD5(name));
    timer.SetMaxDuration(std::chrono::seconds(maxSeconds));
    return timer;
  };

  const auto productOf = [&stuff](const SpecialOffersMap* row) -> const SpecialProductsMap& {
    return stuff.SpecialShopProducts.At(row->SpecialShopProductID);
  };

  std::vector<const SpecialOffersMap*> rows;
  for (const auto& [id, row] : stuff.SpecialOffers) rows.push_back(&row);
  std::ranges::stable_sort(rows, {}, [&](const SpecialOffersMap* row) { return productOf(row).LevelRequired; });

  for (const SpecialOffersMap* row : rows) {
    if (!config::Includes(productOf(row).PlayerClass, hero.Class)) continue;
    const int longestRun = std::max(row->Duration, row->RestoreTime);  // an offer is started for one or the other
    offers.push_back({.row = *row,
                      .product = productOf(row),
                      .runTimer = getTimer(*row, "_duration", longestRun),
                      .cooldownTimer = getTimer(*row, "_cooldown", row->Cooldown)});
  }
}

void SpecialOffers::ListenTo(const Offer& offer) {
  Listen(offer.runTimer.OnEnded, [this, &offer] {
    if (IsActive(offer)) OnTimeIsUp(offer);
  });
  Listen(offer.cooldownTimer.OnEnded, [this, &offer] {
    if (CanComeBack(offer)) Activate(offer, offer.row.Duration);
  });
  Listen(products.OnProductBought, [this, &offer](const std::string& product) {
    if (product == offer.product.ID && IsActive(offer)) Deactivate(offer);
  });
}

// The start of the game

void SpecialOffers::ContinueActiveOffers() {
  for (const Offer& offer : offers) {
    if (!IsActive(offer)) continue;
    const bool hasEndedWhileClosed = !offer.runTimer.IsRunning();
    if (hasEndedWhileClosed) {
      Deactivate(offer);
    } else {
      products.EnableOffer(offer.product.ID);
    }
  }
}

void SpecialOffers::BringBackEndedOffers() {
  std::vector<const Offer*> ended;
  for (const Offer& offer : offers) {
    if (CanComeBack(offer)) ended.push_back(&offer);
  }

  // The player may have missed offers that have only ended while the game was closed. The last one of them comes back
  // for its RestoreTime, which is short.
  const Offer* lastMissed = nullptr;
  for (const Offer* offer : ended) {
    const bool hasEndedInGame = FindRecord(*offer)->ExpiredInGame;
    if (hasEndedInGame || offer->row.RestoreTime <= 0) continue;
    if (!lastMissed || offer->runTimer.EndTime() > lastMissed->runTimer.EndTime()) lastMissed = offer;
  }

  for (const Offer* offer : ended) {
    if (offer == lastMissed) {
      Activate(*offer, offer->row.RestoreTime);
      continue;
    }
    // All others run in full, unless they are still cooling down. The last cooldown has to end during the game. If it
    // has ended while the game was closed, the offer doesn't come back any more.
    const bool isCoolingDown = offer->cooldownTimer.IsRunning();
    if (!isCoolingDown && HasCooldownsLeft(*offer)) Activate(*offer, offer->row.Duration);
  }
}

// The state of an offer

SpecialOffers::State SpecialOffers::StateOf(const Offer& offer) const {
  const model::save::SpecialOffer* record = FindRecord(offer);
  if (!record) return State::New;
  if (record->IsActive) return State::Active;

  // The records of skipped and ended offers look the same, but the timer of a skipped offer has never been started.
  const bool wasStarted = offer.runTimer.EndTime() != engine::DateTime();
  return wasStarted ? State::Ended : State::Skipped;
}

// Whether the offer has ended and there is still something to sell. Players can also buy the product at full price
// after the end of the offer.
bool SpecialOffers::CanComeBack(const Offer& offer) const {
  return StateOf(offer) == State::Ended && !products.WasProductBought(offer.product.ID);
}

bool SpecialOffers::HasCooldownsLeft(const Offer& offer) const {
  return FindRecord(offer)->CooldownCount < offer.row.CooldownTotalCount;
}

model::save::SpecialOffer* SpecialOffers::FindRecord(const Offer& offer) const {
  auto& saved = hero.Record().SpecialOffers;
  if (!saved) return nullptr;
  const auto found = std::ranges::find(saved->ViewedOffers, offer.row.ID, &model::save::SpecialOffer::ID);
  return found == saved->ViewedOffers.end() ? nullptr : &*found;
}

model::save::SpecialOffer& SpecialOffers::AddRecord(const Offer& offer) {
  hero.Context().MarkChanged();
  auto& saved = hero.Record().SpecialOffers;
  if (!saved) saved.emplace();
  return saved->ViewedOffers.emplace_back(model::save::SpecialOffer{.ID = offer.row.ID});
}

// Start and end

void SpecialOffers::Activate(const Offer& offer, int seconds) {
  offer.runTimer.Start(std::chrono::seconds(seconds));
  model::save::SpecialOffer* record = FindRecord(offer);
  if (!record) record = &AddRecord(offer);
  record->IsActive = true;
  hero.Context().MarkChanged();
  products.EnableOffer(offer.product.ID);
  OnOffersModified.RaiseSafely();
}

void SpecialOffers::Deactivate(const Offer& offer) {
  FindRecord(offer)->IsActive = false;
  hero.Context().MarkChanged();
  products.DisableOffer(offer.product.ID);
  OnOffersModified.RaiseSafely();
}

// An active offer has ended during the game.
void SpecialOffers::OnTimeIsUp(const Offer& offer) {
  model::save::SpecialOffer& record = *FindRecord(offer);
  record.ExpiredInGame = true;
  if (HasCooldownsLeft(offer)) {
    ++record.CooldownCount;
    offer.cooldownTimer.Start(std::chrono::seconds(offer.row.Cooldown));
  }
  Deactivate(offer);
}

// Choosing what to show

const SpecialProductsMap* SpecialOffers::StartNextOffer() {
  for (const ProductClassEnum kind : byPriority) {
    const Offer* offer = FindBest(kind);
    if (!offer || !IsWorthShowing(*offer)) continue;
    if (!IsActive(*offer)) Activate(*offer, offer->row.Duration);
    SkipOffersBefore(*offer);
    shownInSession.insert(offer->row.ID);
    return &offer->product;
  }
  return nullptr;
}

const SpecialOffers::Offer* SpecialOffers::FindBest(ProductClassEnum kind) const {
  const Offer* highest = nullptr;
  const Offer* preferred = nullptr;
  for (const Offer& offer : offers) {
    if (offer.product.ProductClass != kind || !products.IsProductAvailable(offer.product)) continue;
    highest = &offer;  // offers are sorted by level, so the last one stays
    if (IsPreferred(offer.row)) preferred = &offer;
  }
  return preferred ? preferred : highest;
}

bool SpecialOffers::IsWorthShowing(const Offer& offer) const {
  if (shownInSession.contains(offer.row.ID) || products.WasProductBought(offer.product.ID)) return false;
  return StateOf(offer) == State::New || StateOf(offer) == State::Active;
}

void SpecialOffers::SkipOffersBefore(const Offer& offer) {
  for (const Offer& lower : offers) {
    if (&lower == &offer) break;
    const bool isSameKind = lower.product.ProductClass == offer.product.ProductClass;
    if (isSameKind && StateOf(lower) == State::New) AddRecord(lower);  // without starting it, so it counts as skipped
  }
}

// Queries

// The order matters, because the Hall only shows the first offer of each kind.
std::vector<const SpecialOffersMap*> SpecialOffers::ActiveOffers() const {
  std::vector<const SpecialOffersMap*> active;
  for (const ProductClassEnum kind : byPriority) {
    std::vector<const SpecialOffersMap*> ofKind;
    for (const Offer& offer : offers) {
      if (offer.product.ProductClass == kind && IsActive(offer)) ofKind.push_back(&offer.row);
    }
    std::ranges::stable_partition(ofKind, [](const SpecialOffersMap* offer) { return IsPreferred(*offer); });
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
  const auto found = std::ranges::find(offers, &offer, [](const Offer& candidate) { return &candidate.row; });
  return found == offers.end() ? engine::TimeSpan() : std::max(found->runTimer.LeftTime(), engine::TimeSpan());
}

}  // namespace shop
