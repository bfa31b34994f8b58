#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/GearType.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/CostView.h"
#include "game/ui/windows/Window.h"

namespace ui {

// One line of the window: a stat now, what the next step adds, and the result. "Power  120  +8  128"
class SharpeningLine : public engine::Component {
 public:
  static void Describe(engine::Description<SharpeningLine>& d);
  void Show(std::string_view name, std::string_view valueNow);
  void ShowNextStep(float added, std::string_view valueThen);  // call it after Show()

 private:
  engine::Ref<engine::Label> label, now, gain, result;
};

// The window in which players sharpen a slot of their equipment, step by step. Each step costs gold and soul shards.
//
// Gear for the same slot always has the same implicit stat, for example armour. The sharpness of the slot multiplies
// it, whatever gear the hero wears there.
class ItemSharpeningWindow : public Window {
 public:
  static void Describe(engine::Description<ItemSharpeningWindow>& d);
  std::string_view WindowName() const override { return "ItemSharpeningView"; }

  void Show(config::GearTypeEnum type);
  void Sharp();  // buys the next step

 private:
  void Refresh() override;
  void ShowSlot(const model::GearSlot& slot);
  void ShowNextStep(const model::GearSlot& slot);

  config::GearTypeEnum slotType{};
  engine::Ref<engine::Panel> content;
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> mainTitle, itemTitle;
  engine::Ref<engine::Label> currLevel, nextLevel;  // the sharpness of the slot, now and after the next step
  engine::Ref<SharpeningLine> power, implicit;

  // If there can be a next step, these are visible: the arrow with the next sharpness, and the costs with the button.
  engine::Ref<engine::Object> next, payment;
  engine::Ref<CostView> gold, shards;
  engine::Ref<engine::Label> maxLabel;  // otherwise this label, which says why not
};

}  // namespace ui
