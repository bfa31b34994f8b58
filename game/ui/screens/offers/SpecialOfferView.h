#pragma once
#include "game/ui/framework/Window.h"

namespace config {
struct SpecialProductsMap;
}

namespace ui {

class SpecialOfferView : public Window {
 public:
  static void Describe(engine::Description<SpecialOfferView>&) {}
  void Show(const config::SpecialProductsMap&) {}

 private:
  void Refresh() override {}
};

}  // namespace ui
