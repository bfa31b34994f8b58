#pragma once
#include "engine/scene/Component.h"

namespace config {
struct SpecialProductsRow;
}
namespace creatures {
class HeroFigure;
}

namespace ui {

// A 3D view of a special product: the hero in the complete set, or the companion. Must be placed inside a PreviewStage.
class ProductFigure : public engine::Component {
 public:
  static void Describe(engine::Description<ProductFigure>& d);
  void Show(const config::SpecialProductsRow& product);
  void OnUpdate() override;

 private:
  engine::Ref<creatures::HeroFigure> hero;
  engine::Ref<engine::Object> companion;  // parent of the companion's model
  const config::SpecialProductsRow* shown = nullptr;
  float idleTime = 0;  // seconds since the companion last had a chance to play its special animation
};

}  // namespace ui
