#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/framework/CellView.h"
#include "game/ui/framework/TextNotification.h"
#include "game/ui/framework/Window.h"

namespace ui {

// What the player's work has brought him. Once he agrees, a line says so again.
class CraftResultView : public Window {
 public:
  using Things = std::vector<std::shared_ptr<const config::ICellItemView>>;

  static void Describe(engine::Description<CraftResultView>& d);
  std::string_view WindowName() const override { return "CraftResult"; }

  void Show(Things results, TextNotificationType work, std::string words = {});
  void Agree();

 private:
  void Refresh() override;

  Things things;
  TextNotificationType type{};
  std::string text;
  engine::Ref<engine::Panel> content;
  engine::Ref<engine::Label> description;
  engine::Ref<CellView> cell;
};

}  // namespace ui
