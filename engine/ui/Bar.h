#pragma once
#include "engine/ui/Element.h"

namespace engine {

enum class BarStyle { Life, Experience, Mana, Boss, Portal };

// A track that is filled from the left. What a bar of life or of a boss loses stays pale for a moment, then drains.
class Bar : public Element {
 public:
  static void Describe(Description<Bar>& d);

  float Amount() const { return amount; }  // 0 to 1
  void SetAmount(float value);

  void OnUpdate() override;
  void Paint(Painter& painter) const override;

 private:
  void Fill(Painter& painter, const Rect& track, float share, Colour top, Colour bottom) const;

  BarStyle style = BarStyle::Life;
  float amount = 1;
  float pale = 0, paleFrom = 0;  // up to where the loss still shows
  float sinceLoss = 0;
};

}  // namespace engine
