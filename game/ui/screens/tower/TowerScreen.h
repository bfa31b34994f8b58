#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "game/ui/windows/Screen.h"

namespace ui {

class ScrolledGrid;
class TimerView;
class VideoButton;

// All floors of the tower, and the hero's progress. Pressing a floor shows its rewards. Below are buttons to fight on
// the next floor, to start over at the bottom, and to skip floors.
class TowerScreen : public Screen {
 public:
  static void Describe(engine::Description<TowerScreen>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "Tower"; }
  void Open() override;

  void Climb();      // fights on the next floor
  void StartOver();  // costs a token
  void Skip();       // floors that the hero has cleared before, in return for watching a video

 private:
  void Refresh() override;
  void ShowFloors();

  int shownFloor = -1;  // the next floor when the tower was last scrolled to it; -1 to scroll there again
  engine::Ref<engine::Object> camera;  // the camera in the hall
  engine::Vector3 home;                // its original position
  engine::Ref<ScrolledGrid> floors;
  engine::Ref<engine::ScrollRect> scroll;
  engine::Ref<engine::Label> maxFloor, tokens;
  engine::Ref<TimerView> moreTokens;
  engine::Ref<engine::Button> start, reset;  // for Climb() and StartOver()
  engine::Ref<VideoButton> blitz;            // for Skip()
};

}  // namespace ui
