#include "game/tutorial/FingerView.h"

#include "engine/core/Enumeration.h"
#include "engine/scene/Description.h"
#include "engine/ui/Hotkey.h"

namespace tutorial {

using engine::Rect;

namespace {

// During a run, the notices of chests and hatches are below the buttons at the right edge.
constexpr float noticesWidth = 68;  // with their distance from the edge

// The angle of the hand, in degrees
constexpr float fromBelow = 0, fromLowerLeft = -45, fromRight = 90, fromAbove = 180;

struct Pose {
  engine::Vector2 fingertip;
  float angle;
};

Pose ChoosePose(const Rect& target, const Rect& screen, bool hasKeyPlate) {
  constexpr float length = 78, touch = 12;  // `touch`: how far the fingertip overlaps the control
  const float middle = target.Centre().x + (hasKeyPlate ? target.width / 4 : 0);  // the plate must stay visible
  const bool fitsBelow = target.y + touch - length > screen.y;
  if (!fitsBelow) return {{middle, target.MaxY() - touch}, fromAbove};

  // Players have to click the notices in time, so the hand mustn't hide them.
  const bool isAboveNotices = target.Centre().x > screen.MaxX() - noticesWidth;
  if (isAboveNotices) return {{target.x + touch, target.y + touch}, fromLowerLeft};

  // Below the button of the portal, the player is praised for quick kills.
  const bool isPortal = hasKeyPlate && target.y > screen.Centre().y;
  if (isPortal) return {{target.MaxX() - touch, target.Centre().y}, fromRight};

  return {{middle, target.y + touch}, fromBelow};
}

}  // namespace

void FingerView::Describe(engine::Description<FingerView>& d) {
  FIELDS(hand, key, letter);
}

void FingerView::PointAt(const engine::Object& control, const engine::Element& screen) {
  const Rect target = control.Need<engine::Element>().LocalIn(screen), visible = screen.Local();
  const engine::Object* plate = control.Find("KeyPlate");  // the control's own hotkey sign
  const Pose pose = ChoosePose(target, visible, plate);
  Owner().Need<engine::Element>().SetPosition(pose.fingertip);
  hand->Owner().SetLocalRotation(engine::Rotation::Euler(0, 0, pose.angle));

  const auto* hotkey = control.Get<engine::Hotkey>();
  key->Owner().SetActive(hotkey && !plate);
  if (!hotkey) return;
  letter->SetText(engine::NameOf(hotkey->GetKey()));
  constexpr float margins = 22, gap = 42, height = 40;
  const float width = letter->ContentSize().x + margins, offset = gap + width / 2;
  const bool isRight = target.Centre().x + offset + width / 2 < visible.MaxX() - noticesWidth;
  key->SetWidth(width);
  key->SetPosition({isRight ? offset : -offset, pose.angle == fromAbove ? height : -height});
}

}  // namespace tutorial
