#pragma once
#include <memory>

#include "engine/ui/Button.h"
#include "game/ui/things/CellView.h"
#include "game/ui/windows/Window.h"

namespace model {
class Resource;
}

namespace ui {

// A material from the bag, which can be raised to the next rarity.
class ResourceInfoView : public Window {
 public:
  static void Describe(engine::Description<ResourceInfoView>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "ResourceInfo"; }

  void Show(const model::Resource& kind);
  void Upgrade();  // opens the window for it

 private:
  void Refresh() override;

  std::shared_ptr<model::Resource> stack;  // as many as the hero has
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, text;
  engine::Ref<engine::Button> upgrade;
};

}  // namespace ui
