#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace config {
struct SpecialProductsRow;
}
namespace model {
class Hero;
class Gear;
}  // namespace model

namespace shop {

// Companions and gear sets, each sold once per hero. While an offer is active, its product is sold at a discount.
class SpecialProducts {
 public:
  explicit SpecialProducts(model::Hero& hero) : hero(hero) {}

  std::vector<const config::SpecialProductsRow*> FilteredShopListProducts() const;  // available and not yet bought
  const config::SpecialProductsRow* FindByKey(const std::string& key) const;  // by its normal or discounted store key
  bool IsProductAvailable(const config::SpecialProductsRow& product) const;   // to this hero at this point
  bool WasProductBought(const std::string& productId) const;
  bool HeroHas(const config::SpecialProductsRow& product) const;  // this set, or a companion who is as good
  std::vector<std::shared_ptr<model::Gear>> GetProductEquipmentSet(const config::SpecialProductsRow& product) const;

  bool IsOffered(const std::string& productId) const;                         // at a discount
  const std::string& KeyOf(const config::SpecialProductsRow& product) const;  // store key for the current price

  // A set is put on immediately. If the hero has outgrown it by now, they keep the better pieces that they wear.
  // A companion joins the hero, unless the one they have is as good. Returns false in that case, because the hero has
  // got nothing.
  bool Give(const config::SpecialProductsRow& product);

  engine::Event<const std::string&> onProductBought;  // with its ID; not raised for presents

 private:
  void GiveSet(const config::SpecialProductsRow& product);

  model::Hero& hero;
};

}  // namespace shop
