#pragma once
#include "engine/ui/Group.h"
#include "game/ui/windows/Screen.h"
#include "game/wheel/Wheel.h"

namespace ui {

class InfoView;
class PriceLabel;
class TimerView;
class WheelFace;

// The wheel of fortune, and the ways to pay for a spin. The prize is chosen and granted before the wheel starts
// turning.
class WheelInterface : public Screen {
 public:
  static void Describe(engine::Description<WheelInterface>& d);
  void OnCreate() override;
  void OnUpdate() override;
  void OnClosed() override;
  std::string_view WindowName() const override { return "Wheel"; }
  void Leave() override;  // not while it turns

  void TurnFree();
  void TurnForVideo();
  void TurnForCrystals();

 private:
  void Refresh() override;
  void Turn(wheel::PaymentMethod method);
  void SetAngle(float newAngle);
  void OnStopped();
  void LockControls(bool isLocked);
  bool IsTurning() const { return turnTime < turnDuration; }

  static constexpr float turnDuration = 4;  // seconds

  engine::Ref<WheelFace> face;
  engine::Ref<InfoView> prize;  // template for all prizes
  engine::Ref<engine::Object> free, video, crystals;
  engine::Ref<engine::Object> now, next;  // a free spin is available, or the time until the next one
  engine::Ref<engine::Group> buttons;
  engine::Ref<TimerView> timer;
  engine::Ref<PriceLabel> price;
  model::LootView won;
  float from = 0, to = 0, angle = 0, turnTime = turnDuration;
};

}  // namespace ui
