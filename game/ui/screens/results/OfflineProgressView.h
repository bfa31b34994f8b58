#pragma once
#include "engine/ui/Label.h"
#include "game/model/modes/OfflineMode.h"
#include "game/ui/windows/Window.h"

namespace ui {

class CellView;
class InfoView;
class VideoButton;

// What the hero has earned while nobody played, and what of it he had better wear.
class OfflineProgressView : public Window {
 public:
  static void Describe(engine::Description<OfflineProgressView>& d);
  std::string_view WindowName() const override { return "OfflineProgress"; }

  void Show(model::OfflineResult earned);
  void Double();  // for a video, once
  void OnUpdate() override;

 private:
  void Refresh() override;
  void ShowGains();  // as far as they are counted
  void ShowOperations();
  void ShowBestGear();
  void CountUp(model::OfflineResult earned);

  model::OfflineResult result, before;  // from which the numbers count up
  float counted = 0;                    // real seconds
  bool isDoubled = false;
  engine::Ref<engine::Label> dungeon;
  engine::Ref<InfoView> gain, operation;  // the patterns of all, as the next
  engine::Ref<CellView> item;
  engine::Ref<engine::Object> operations, bestGear;
  engine::Ref<VideoButton> twice;
};

}  // namespace ui
