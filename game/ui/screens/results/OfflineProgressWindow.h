#pragma once
#include "engine/ui/Label.h"
#include "game/model/modes/OfflineMode.h"
#include "game/ui/windows/Window.h"

namespace ui {

class CellView;
class InfoRow;
class VideoButton;

// The report of what the hero has earned offline, including gear that is better than their own.
class OfflineProgressWindow : public Window {
 public:
  static void Describe(engine::Description<OfflineProgressWindow>& d);
  std::string_view WindowName() const override { return "OfflineProgress"; }

  void Show(model::OfflineResult earned);
  void Agree();  // closes the report
  void OnUpdate() override;

 private:
  void Refresh() override;
  void ShowGains();  // as far as they have counted up
  void ShowOperations();
  void ShowBestGear();
  void Double();  // once, after a video
  void CountUp(model::OfflineResult earned);

  model::OfflineResult result, before;  // the numbers count up from `before` to `result`
  float counted = 0;                    // real seconds since the count started
  double paidMinutes = 0;               // less than the time away if the player was away for longer than a night
  bool isDoubled = false;
  engine::Ref<engine::Label> dungeon;
  engine::Ref<InfoRow> gain, operation;  // templates, like `item`
  engine::Ref<CellView> item;
  engine::Ref<engine::Object> operations, bestGear;
  engine::Ref<VideoButton> twice;
};

}  // namespace ui
