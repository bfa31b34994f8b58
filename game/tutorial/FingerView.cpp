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
  const Rect target = control.Need<engine::Element>().LocalIn(screen), visible = screen.Local();
  const bool isBelow = target.y + touch - length > visible.y;
  const float tip = isBelow ? target.y + touch : target.MaxY() - touch;
  const engine::Object* plate = control.Find("KeyPlate");  // the control's own hotkey sign; must stay visible
  Owner().Need<engine::Element>().SetPosition({target.Centre().x + (plate ? target.width / 4 : 0), tip});
  hand->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, isBelow ? 0 : 180));

  const auto* hotkey = control.Get<engine::Hotkey>();
  key->Owner().SetActive(hotkey && !plate);
  if (!hotkey) return;
  letter->SetText(engine::NameOf(hotkey->GetKey()));
  constexpr float margins = 22, gap = 42, height = 40;
  const float width = letter->ContentSize().x + margins, offset = gap + width / 2;
  const bool isRight = target.Centre().x + offset + width < visible.MaxX();
  key->SetWidth(width);
  key->SetPosition({isRight ? offset : -offset, isBelow ? -height : height});
}

}  // namespace tutorial
