#pragma once
#include <optional>

#include "engine/ui/Group.h"
#include "game/ui/windows/Screen.h"
#include "game/wheel/Wheel.h"

namespace ui {

class InfoRow;
class PriceLabel;
class TimerView;
class VideoButton;
class WheelFace;

// The wheel of fortune, with a button for each way to pay for a spin. The player gets the prize as soon as they press
// one. Only then does the wheel start to turn, and when it has stopped, a window shows the prize.
class WheelScreen : public Screen {
 public:
  static void Describe(engine::Description<WheelScreen>& d);
  void OnUpdate() override;
  void OnClosed() override;
  std::string_view WindowName() const override { return "Wheel"; }
  void Leave() override;  // no-op while the wheel turns

  void TurnFree();
  void TurnForCrystals();

 private:
  void Refresh() override;
  void ShowButtons();
  void Turn(wheel::PaymentMethod method);
  void Rotate(float newAngle);
  void OnStopped();
  void LockControls(bool isLocked);

  struct Spin {
    float from, to;  // angles in degrees
    float time = 0;  // since the wheel started, in seconds
    model::ShownLoot prize;
  };
  std::optional<Spin> spin;  // null unless the wheel is turning
  float angle = 0;           // 0 to 360 degrees, counter-clockwise

  engine::Ref<WheelFace> face;
  engine::Ref<InfoRow> prize;  // template for all prizes
  engine::Ref<engine::Group> buttons;
  engine::Ref<engine::Object> free, crystals;  // these and `video` are the buttons for each way to pay
  engine::Ref<VideoButton> video;
  engine::Ref<engine::Object> freeNow, freeLater;  // says that there is a free spin, or when there will be one
  engine::Ref<TimerView> timer;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui
