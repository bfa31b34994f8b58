#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/config/ShopRecords.h"

namespace model {
class Character;
class Gear;
}  // namespace model

namespace shop {

// Companions and whole sets of gear, each sold once to a hero. While an offer runs, a product has its lower price.
class SpecialProductsHolder {
 public:
  explicit SpecialProductsHolder(model::Character& hero) : hero(hero) {}

  std::vector<const config::SpecialProductsMap*> FilteredShopListProducts() const;  // for this hero
  const config::SpecialProductsMap* FindByKey(const std::string& key) const;        // either of the store's
  bool IsProductAvailable(const config::SpecialProductsMap& product) const;         // as far as he has come
  bool WasProductBought(const std::string& productId) const;
  std::vector<std::shared_ptr<model::Gear>> GetProductEquipmentSet(const config::SpecialProductsMap& product) const;

  void EnableOffer(const std::string& productId);
  void DisableOffer(const std::string& productId);
  bool IsOffered(const std::string& productId) const { return offered.contains(productId); }
  const std::string& KeyOf(const config::SpecialProductsMap& product) const;  // of its price now

  void Give(const config::SpecialProductsMap& product);  // a set is put on at once, a better companion stays

  engine::Event<> OnProductsListUpdated;
  engine::Event<const std::string&> OnProductBought;

 private:
  model::Character& hero;
  std::set<std::string> offered;
};

}  // namespace shop
