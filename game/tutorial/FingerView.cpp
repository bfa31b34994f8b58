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
  const float middle = target.Centre().x + (plate ? target.width / 4 : 0);

  // During a run, the notices of chests and hatches are below the buttons at the right edge. Players have to click them
  // in time, so neither the hand nor the key may hide them: there, the hand comes from the lower left.
  constexpr float noticesWidth = 68;  // with their distance from the edge
  const float beginOfNotices = visible.MaxX() - noticesWidth;
  const bool isAtRightEdge = isBelow && target.Centre().x > beginOfNotices;
  Owner().Need<engine::Element>().SetPosition({isAtRightEdge ? target.x + touch : middle, tip});
  hand->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, isAtRightEdge ? -45 : isBelow ? 0 : 180));

  const auto* hotkey = control.Get<engine::Hotkey>();
  key->Owner().SetActive(hotkey && !plate);
  if (!hotkey) return;
  letter->SetText(engine::NameOf(hotkey->GetKey()));
  constexpr float margins = 22, gap = 42, height = 40;
  const float width = letter->ContentSize().x + margins, offset = gap + width / 2;
  const bool isRight = target.Centre().x + offset + width / 2 < beginOfNotices;
  key->SetWidth(width);
  key->SetPosition({isRight ? offset : -offset, isBelow ? -height : height});
}

}  // namespace tutorial
