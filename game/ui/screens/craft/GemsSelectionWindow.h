#pragma once
#include <vector>

#include "game/config/GearType.h"
#include "game/model/items/Stackable.h"
#include "game/ui/windows/Window.h"

namespace ui {

class ScrolledGrid;

// All gems that the hero owns. Pressing one puts it into the socket for which this window was opened.
class GemsSelectionWindow : public Window {
 public:
  static void Describe(engine::Description<GemsSelectionWindow>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "GemsSelection"; }

  void Show(config::GearTypeEnum newSlot, size_t newSocket);
  void Open() override;  // only shows a toast if there are no gems

 private:
  void Refresh() override;
  void Choose(const model::Gem& gem);

  config::GearTypeEnum slot{};
  size_t socket = 0;
  std::vector<std::shared_ptr<const model::Gem>> gems;
  engine::Ref<ScrolledGrid> grid;
};

}  // namespace ui
