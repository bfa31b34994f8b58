/*
 * Shows either the dressed hero or a companion's model, and swaps them when Show receives another
 * product. OnUpdate then rolls for the companion's special animation.
 */
#include "game/ui/screens/offers/ProductFigure.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "game/config/ShopRecords.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

void ProductFigure::Describe(engine::Description<ProductFigure>& d) {
  FIELDS(hero, companion);
}

void ProductFigure::Show(const config::SpecialProductsRow& product) {
  // Compares addresses: showing the same record again keeps the present model instead of loading
  // it anew.
  if (std::exchange(shown, &product) == &product) return;
  const bool isSet = IsSet(product);
  hero->Owner().SetActive(isSet);
  // Runs for sets too, as otherwise the previous companion would stand beside the hero.
  companion->DestroyChildren();
  if (isSet) {
    creatures::Wardrobe::Worn worn;
    for (const auto& gear : TheShop().special.GetProductEquipmentSet(product)) worn[gear->slot] = gear->tier;
    hero->Dress(Hero().playerClass, worn);
  } else {
    const std::string path = "Prefabs/Companions/Figures/" + product.Parameter;
    engine::Instantiate(app::App::Service<assets::Templates>().Load(path), companion.Get());
  }
}

// Every now and then, the companion plays its special animation.
void ProductFigure::OnUpdate() {
  constexpr float pause = 1, chance = 0.1f;
  // Looked up each time because Show replaces the model; null while a set is shown.
  auto* animator = companion->GetInSubtree<engine::Animator>();
  idleTime += engine::Time::RealDelta();
  if (!animator || idleTime < pause) return;
  idleTime = 0;
  // One roll per second at 0.1 gives about one animation in ten seconds.
  if (engine::Random::Cosmetic().NextFloat() < chance) animator->SetTrigger("special");
}

}  // namespace ui
