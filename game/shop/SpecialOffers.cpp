#include "game/shop/SpecialOffers.h"

#include <algorithm>

#include "game/config/ShopRecords.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/shop/OfferComebacks.h"
#include "game/shop/SpecialProducts.h"

namespace shop {

using config::ProductClassEnum;
using config::SpecialOffersRow;
using config::SpecialProductsRow;

namespace {

constexpr ProductClassEnum kinds[] = {ProductClassEnum::Companion, ProductClassEnum::SpecialEquipmentSet};

// As long as these two sets have a discount, they beat all others, even those for higher levels.
bool IsFavourite(const SpecialOffersRow& offer) {
  constexpr std::string_view favourites[] = {"special_offer_set_dwarf_tier5_2", "special_offer_set_drow_tier5_2"};
  return offer.Discount > 0 && std::ranges::count(favourites, offer.ID) > 0;
}

// The best offer has the highest rank: favourites come first, then the highest level.
std::pair<bool, int> Rank(const SpecialOffer& offer) {
  return {IsFavourite(offer.row), offer.product.LevelRequired};
}

}  // namespace

SpecialOffers::SpecialOffers(model::Account& account, const SpecialProducts& products) : products(products) {
  const model::Hero& hero = account.SelectedHero();
  const config::Tables& tables = hero.Context().tables;
  for (const auto& [id, row] : tables.specialOffers) {
    const SpecialProductsRow& product = tables.specialShopProducts.At(row.SpecialShopProductID);
    if (config::Includes(product.PlayerClass, hero.playerClass))
      offers.push_back(std::make_unique<SpecialOffer>(row, product, account, products));
  }
  std::ranges::stable_sort(offers, {}, [](const auto& offer) { return offer->product.LevelRequired; });
  BringBackOffers(offers, *this);
}

// Suggestions

const SpecialProductsRow* SpecialOffers::StartNextOffer() {
  for (const ProductClassEnum kind : kinds) {
    SpecialOffer* best = FindBest(kind);
    if (!best || suggested.contains(best) || products.WasProductBought(best->product.ID)) continue;

    if (best->State() == OfferState::New) best->Start(best->row.Duration);
    if (best->State() != OfferState::Active) continue;  // it has ended or was skipped

    suggested.insert(best);
    SkipLowerOffers(*best);
    return &best->product;
  }
  return nullptr;
}

SpecialOffer* SpecialOffers::FindBest(ProductClassEnum kind) const {
  SpecialOffer* best = nullptr;
  for (const auto& offer : offers) {
    if (offer->product.ProductClass != kind || !products.IsProductAvailable(offer->product)) continue;
    if (!best || Rank(*offer) >= Rank(*best)) best = offer.get();
  }
  return best;
}

// When players have seen an offer, new ones for lower levels would only disappoint them.
void SpecialOffers::SkipLowerOffers(const SpecialOffer& best) {
  for (const auto& offer : offers) {
    if (offer.get() == &best) break;  // those for higher levels follow
    const bool isSameKind = offer->product.ProductClass == best.product.ProductClass;
    if (isSameKind && offer->State() == OfferState::New) offer->End();
  }
}

// Active offers

std::vector<const SpecialOffer*> SpecialOffers::ActiveOffers() const {
  std::vector<const SpecialOffer*> active;
  for (const ProductClassEnum kind : kinds) {
    std::vector<const SpecialOffer*> ofKind;
    for (const auto& offer : offers) {
      if (offer->product.ProductClass == kind && offer->State() == OfferState::Active) ofKind.push_back(offer.get());
    }
    // The Hall only shows the first offer of each kind.
    std::ranges::stable_partition(ofKind, [](const SpecialOffer* offer) { return IsFavourite(offer->row); });
    active.insert(active.end(), ofKind.begin(), ofKind.end());
  }
  return active;
}

const SpecialOffer* SpecialOffers::GetActiveOffer(const std::string& productId) const {
  const auto active = ActiveOffers();
  const auto found = std::ranges::find(active, productId, [](const auto* offer) { return offer->product.ID; });
  return found == active.end() ? nullptr : *found;
}

}  // namespace shop
