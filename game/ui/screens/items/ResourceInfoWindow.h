#pragma once
#include <memory>

#include "engine/ui/Button.h"
#include "game/ui/common/CellView.h"
#include "game/ui/windows/Window.h"

namespace model {
class Resource;
}

namespace ui {

// Details of a material, which can be upgraded to the next rarity.
class ResourceInfoWindow : public Window {
 public:
  static void Describe(engine::Description<ResourceInfoWindow>& d);
  std::string_view WindowName() const override { return "ResourceInfo"; }

  void Show(const model::Resource& kind);
  void Upgrade();  // opens the upgrade window

 private:
  void Refresh() override;

  std::shared_ptr<model::Resource> stack;  // with the amount that the hero has
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, text;
  engine::Ref<engine::Button> upgrade;
};

}  // namespace ui
