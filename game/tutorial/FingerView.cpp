#include "game/tutorial/FingerView.h"

#include "engine/core/Enumeration.h"
#include "engine/scene/Description.h"
#include "engine/ui/Hotkey.h"

namespace tutorial {

using engine::Rect;

void FingerView::Describe(engine::Description<FingerView>& d) {
  FIELDS(hand, key, letter);
}

void FingerView::PointAt(const engine::Object& control, const engine::Element& screen) {
  constexpr float length = 78, touch = 12;  // `touch`: how far the fingertip overlaps the control
  const Rect at = control.Need<engine::Element>().LocalIn(screen), room = screen.Local();
  const bool isBelow = at.y + touch - length > room.y;
  const float tip = isBelow ? at.y + touch : at.MaxY() - touch;
  const engine::Object* plate = control.Find("KeyPlate");  // the control's own hotkey sign; must stay visible
  Owner().Need<engine::Element>().SetPlace({at.Centre().x + (plate ? at.width / 4 : 0), tip});
  hand->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, isBelow ? 0 : 180));

  const auto* hotkey = control.Get<engine::Hotkey>();
  key->Owner().SetActive(hotkey && !plate);
  if (!hotkey) return;
  letter->SetText(engine::NameOf(hotkey->GetKey()));
  constexpr float margins = 22, beside = 42, away = 40;
  const float width = letter->ContentSize().x + margins, aside = beside + width / 2;
  const bool isRight = at.Centre().x + aside + width < room.MaxX();
  key->SetWidth(width);
  key->SetPlace({isRight ? aside : -aside, isBelow ? -away : away});
}

}  // namespace tutorial
