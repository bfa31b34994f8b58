#pragma once
#include "engine/scene/Component.h"

namespace config {
struct SpecialProductsMap;
}
namespace creatures {
class HeroFigure;
}

namespace ui {

// Shows what a special product brings: the hero in the whole set, or the companion. It stands in a booth.
class ProductFigure : public engine::Component {
 public:
  static void Describe(engine::Description<ProductFigure>& d);
  void Show(const config::SpecialProductsMap& product);
  void OnUpdate() override;

 private:
  engine::Ref<creatures::HeroFigure> hero;
  engine::Ref<engine::Object> companion;  // where it flies
  const config::SpecialProductsMap* shown = nullptr;
  float rested = 0;  // seconds since the companion last might have stirred
};

}  // namespace ui
