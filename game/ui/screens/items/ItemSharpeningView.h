#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/GearType.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/CostView.h"
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/windows/Window.h"

namespace ui {

// A stat: its current value, what the next step adds, and the result.
class SharpeningLine : public engine::Component {
 public:
  static void Describe(engine::Description<SharpeningLine>& d);
  void Show(std::string_view text, std::string_view now);
  void ShowNext(float gain, std::string_view then);

 private:
  engine::Ref<engine::Label> label, natural, mod, result;
};

// The sharpness of a slot, and what the next step adds and costs. If there can't be a next step, it says why.
class ItemSharpeningView : public Window {
 public:
  static void Describe(engine::Description<ItemSharpeningView>& d);
  void OnCreate() override;

  void Show(config::GearTypeEnum type);
  void Sharp();

 private:
  void Refresh() override;
  void ShowSlot(const model::SlotInfo& slot);
  void ShowNextStep(const model::SlotInfo& slot);

  config::GearTypeEnum slotType{};
  DoubleTap taps{0.6};  // seconds; after that, quick taps count again, as players may want several steps
  engine::Ref<engine::Panel> content;
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> mainTitle, itemTitle, currLevel, nextLevel, maxLabel;
  engine::Ref<SharpeningLine> power;
  engine::Ref<SharpeningLine> implicit;           // the stat that all gear for this slot has
  engine::Ref<engine::Object> nextStep, sharped;  // the next step and its costs; hidden if there is none
  engine::Ref<CostView> gold, shards;             // soul shards, called souls elsewhere
};

}  // namespace ui
