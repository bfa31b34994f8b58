#pragma once
#include "engine/ui/Element.h"

namespace engine {

enum class BarStyle { Life, Experience, Mana, Boss, Portal };

// A bar that fills from the left. When a life or boss bar goes down, the lost part stays visible in a pale colour for a
// moment, then drains away.
class Bar : public Element {
 public:
  static void Describe(Description<Bar>& d);

  float Amount() const { return amount; }  // 0 to 1
  void SetAmount(float value);

  void OnUpdate() override;
  void Paint(Painter& painter) const override;

 private:
  void Fill(Painter& painter, const Rect& track, float fraction, Colour top, Colour bottom) const;

  BarStyle style = BarStyle::Life;
  float amount = 1;

  // After a loss, the part between `amount` and `paleEnd` is pale.
  float paleEnd = 0;
  float paleEndAtLoss = 0;  // stays there for a moment, then moves to `amount`
  float sinceLoss = 0;      // seconds
};

}  // namespace engine
