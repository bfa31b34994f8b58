#include "game/shop/SpecialOffers.h"

#include <algorithm>

#include "game/config/StuffTables.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/shop/SpecialProductsHolder.h"

namespace shop {

using config::ProductClassEnum;
using config::SpecialOffersMap;
using config::SpecialProductsMap;

namespace {

constexpr ProductClassEnum kinds[] = {ProductClassEnum::Companion, ProductClassEnum::SpecialEquipmentSet};

// As long as these two sets have a discount, they beat all others, even those for higher levels.
bool IsFavourite(const SpecialOffersMap& offer) {
  constexpr std::string_view favourites[] = {"special_offer_set_dwarf_tier5_2", "special_offer_set_drow_tier5_2"};
  return offer.Discount > 0 && std::ranges::count(favourites, offer.ID) > 0;
}

}  // namespace

SpecialOffers::SpecialOffers(model::Player& account, SpecialProductsHolder& products) : products(products) {
  const model::Character& hero = account.GetSelectedCharacter();
  const config::StuffTables& stuff = hero.Context().stuff;
  for (const auto& [id, row] : stuff.SpecialOffers) {
    const SpecialProductsMap& product = stuff.SpecialShopProducts.At(row.SpecialShopProductID);
    if (!config::Includes(product.PlayerClass, hero.Class)) continue;
    const auto& offer = offers.emplace_back(std::make_unique<SpecialOffer>(row, product, account, products));
    Listen(offer->OnChanged, [this] { OnOffersModified.RaiseSafely(); });
  }
  std::ranges::stable_sort(offers, {}, [](const auto& offer) { return offer->Product.LevelRequired; });
  BringBackOffers();
}

// Called when the player returns to the game.
void SpecialOffers::BringBackOffers() {
  // Of the offers that the player has never seen end, the last one is only extended for a short time.
  SpecialOffer* extended = nullptr;
  for (const auto& offer : offers) {
    if (!offer->CanBeExtended()) continue;
    if (!extended || offer->EndTime() > extended->EndTime()) extended = offer.get();
  }
  if (extended) extended->Extend();

  // All others come back in full.
  for (const auto& offer : offers) {
    if (offer.get() != extended) offer->ComeBackOnReturn();
  }
}

// Suggestions

const SpecialProductsMap* SpecialOffers::StartNextOffer() {
  for (const ProductClassEnum kind : kinds) {
    SpecialOffer* best = FindBest(kind);
    if (!best || suggested.contains(best) || products.WasProductBought(best->Product.ID)) continue;

    if (best->IsNew()) best->Start();
    if (!best->IsActive()) continue;  // it has ended or was skipped

    suggested.insert(best);
    SkipLowerOffers(*best);
    return &best->Product;
  }
  return nullptr;
}

SpecialOffer* SpecialOffers::FindBest(ProductClassEnum kind) const {
  SpecialOffer* best = nullptr;
  for (const auto& offer : offers) {
    if (offer->Product.ProductClass != kind || !products.IsProductAvailable(offer->Product)) continue;
    // The levels ascend. So each offer beats the one before, unless only that one is a favourite.
    const bool isBeaten = best && IsFavourite(best->Row) && !IsFavourite(offer->Row);
    if (!isBeaten) best = offer.get();
  }
  return best;
}

// When players have seen an offer, new ones for lower levels would only disappoint them.
void SpecialOffers::SkipLowerOffers(const SpecialOffer& best) {
  for (const auto& offer : offers) {
    if (offer.get() == &best) break;
    if (offer->Product.ProductClass == best.Product.ProductClass && offer->IsNew()) offer->Skip();
  }
}

// Active offers

std::vector<const SpecialOffersMap*> SpecialOffers::ActiveOffers() const {
  std::vector<const SpecialOffersMap*> active;
  for (const ProductClassEnum kind : kinds) {
    std::vector<const SpecialOffersMap*> ofKind;
    for (const auto& offer : offers) {
      if (offer->Product.ProductClass == kind && offer->IsActive()) ofKind.push_back(&offer->Row);
    }
    // The Hall only shows the first offer of each kind.
    std::ranges::stable_partition(ofKind, [](const SpecialOffersMap* row) { return IsFavourite(*row); });
    active.insert(active.end(), ofKind.begin(), ofKind.end());
  }
  return active;
}

const SpecialOffersMap* SpecialOffers::GetActiveOffer(const std::string& productId) const {
  const auto active = ActiveOffers();
  const auto found = std::ranges::find(active, productId, &SpecialOffersMap::SpecialShopProductID);
  return found == active.end() ? nullptr : *found;
}

engine::TimeSpan SpecialOffers::LeftTime(const SpecialOffersMap& row) const {
  const auto found = std::ranges::find(offers, &row, [](const auto& offer) { return &offer->Row; });
  return found == offers.end() ? engine::TimeSpan() : (*found)->LeftTime();
}

}  // namespace shop
