#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/VisualState.h"

namespace engine {

enum class PopupState { Hidden, Showing, Hiding, Shown };

// Goes on the root of a window that appears and disappears. The window's child "Content" grows slightly as it appears.
// During the animation, the window ignores presses but still keeps them from whatever is behind it.
//
// A window that interrupts the player may open under the pointer while they are clicking on something else, such as a
// skill. It appears more slowly, and ignores these last clicks. Keys work as soon as in any other window.
class Popup : public VisualModifier {
 public:
  static void Describe(Description<Popup>& d);

  void Show(bool animated = true);
  void Hide();
  PopupState State() const { return state; }
  float Visibility() const { return visibility; }

  void OnUpdate() override;
  void OnDisable() override;
  void Apply(VisualState& visual) const override;

 private:
  void SetVisibility(float value);
  void FinishShowing();
  void FinishHiding();
  float ShowTime() const;         // seconds
  float EasedVisibility() const;  // progress of the animation, slowing down towards the end

  Ref<Element> content;
  bool rises = false;  // slides up from slightly below instead of growing
  bool interrupts = false;

  PopupState state = PopupState::Hidden;
  float visibility = 0;
};

}  // namespace engine
