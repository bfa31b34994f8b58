#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/Sight.h"

namespace engine {

enum class PopupState { Hidden, Showing, Hiding, Shown };

// Stands on the root of a window that comes and goes. What its child "Content" holds grows a little while it appears.
// On its way it keeps presses from what lies behind it and answers none.
class Popup : public Influence {
 public:
  static void Describe(Description<Popup>& d);

  void Show(bool animated = true);
  void Hide(bool animated = true);
  PopupState State() const { return state; }
  float Visibility() const { return visibility; }

  void OnUpdate() override;
  void OnDisable() override;
  void Apply(Sight& sight) const override;

 private:
  void SetVisibility(float value);
  float Arrived() const;  // the share of its way, which it ends gently

  Ref<Element> content;
  bool stays = false;  // can be shown again; others are destroyed once hidden
  bool rises = false;  // comes from a little below instead of growing
  PopupState state = PopupState::Hidden;
  float visibility = 0;
};

}  // namespace engine
