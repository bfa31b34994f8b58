#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/Surprise.h"
#include "engine/ui/VisualState.h"

namespace engine {

enum class PopupState { Hidden, Showing, Hiding, Shown };

// Goes on the root of a window that appears and disappears. The window's child "Content" grows slightly as it appears.
// While it disappears, presses already go through to whatever is behind it.
class Popup : public VisualModifier {
 public:
  static void Describe(Description<Popup>& d);

  void Show(bool animated = true);
  void Hide();
  PopupState State() const { return state; }
  float Visibility() const { return visibility; }
  // Whether its keys don't react yet: see Surprise.h. Call `Show` again if its contents are new, or come back to the
  // front.
  bool IsNew() const { return surprise.IsFresh(); }

  void OnUpdate() override;
  void OnDisable() override;
  void Apply(VisualState& visual) const override;

 private:
  void SetVisibility(float value);
  void FinishShowing();
  void FinishHiding();
  float EasedVisibility() const;  // progress of the animation, slowing down towards the end

  Ref<Element> content;
  bool rises = false;  // slides up from slightly below instead of growing

  PopupState state = PopupState::Hidden;
  float visibility = 0;
  Surprise surprise;
};

}  // namespace engine
