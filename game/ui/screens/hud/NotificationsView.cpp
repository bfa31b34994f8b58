/*
 * Keeps two kinds of notices: counts of usable objects near the hero, and rows that count down
 * buffs. Objects are held in `near`, and each change to it invalidates the view, so that Refresh
 * counts them again by kind. Buff rows are copies of a template and look after themselves once
 * shown: each stores its end time and switches itself off when that has passed.
 */
#include "game/ui/screens/hud/NotificationsView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "game/combat/SkillEffect.h"
#include "game/foundation/Texts.h"

namespace ui {

using config::InteractiveType;

// Buffs

void BuffNotificationView::Describe(engine::Description<BuffNotificationView>& d) {
  FIELDS(icon, count);
}

void BuffNotificationView::Show(float duration) {
  end = engine::Time::Now() + duration;
  // The object's name doubles as the name of the icon, so a row must be named before it is shown.
  icon->SetIcon(Owner().Name());
  Owner().SetActive(duration > 0);
}

void BuffNotificationView::OnUpdate() {
  const double timeLeft = end - engine::Time::Now();
  if (timeLeft <= 0) return Owner().SetActive(false);
  const int seconds = static_cast<int>(std::ceil(timeLeft));
  // Rounded up and written only when the second changes: 4.2 s left reads as 5 s until 4 s are
  // left.
  if (std::exchange(shown, seconds) != seconds) count->SetText(foundation::MinutesAndSeconds(seconds));
}

// Each buff has a row named after it, which is kept for reuse.
void NotificationsView::AddBuff(const combat::BuffEffect& effect) {
  engine::Object& list = *buff->Owner().Parent();
  // A buff that is gained again finds its old row, even one that has run out. The new duration
  // replaces the rest: with 10 s left, a new one of 4 s leaves 4 s.
  engine::Object* row = list.Find(effect.uiid);
  if (!row) {
    row = &engine::Instantiate(buff->Owner(), &list);
    row->SetName(effect.uiid);
  }
  row->Need<BuffNotificationView>().Show(effect.duration);
}

// Objects

void NotificationsView::Describe(engine::Description<NotificationsView>& d) {
  FIELDS(notices, buff);
  FUNCTIONS(Press);
}

void NotificationsView::AddObject(world::InteractiveRoomItem& object) {
  // An object reported twice is kept once, or its kind would be counted too high.
  if (std::ranges::find(near, &object) != near.end()) return;
  near.emplace_back(object);
  Invalidate();
}

void NotificationsView::RemoveObject(world::InteractiveRoomItem& object) {
  std::erase(near, &object);
  Invalidate();
}

void NotificationsView::RemoveAll() {
  near.clear();
  // A duration of 0 hides the rows but leaves them in the list, where AddBuff can find them again.
  for (auto* each : buff->Owner().Parent()->AllInSubtree<BuffNotificationView>()) each->Show(0);
  Invalidate();
}

void NotificationsView::Press(const std::string& kindName) {
  const auto kind = engine::Parse<InteractiveType>(kindName);
  for (const auto& object : near) {
    // Returns with the first match, so one press uses one object, and the loop doesn't go on if
    // the click changes `near`.
    if (object && object->Kind() == kind) return object->OnClick();
  }
}

void NotificationsView::Refresh() {
  for (const auto& [name, kind] : engine::Members<InteractiveType>()) {
    const auto isOfKind = [kind](const auto& object) { return object && object->Kind() == kind; };
    const auto count = std::ranges::count_if(near, isOfKind);
    // The kind's number is the index, so the buttons must be listed in the order of the
    // enumeration. With too few of them, `at` throws.
    engine::Object& notice = notices.at(static_cast<size_t>(kind))->Owner();
    notice.SetActive(count > 0);
    notice.GetInSubtree<engine::Label>()->SetText(std::to_string(count));
  }
}

}  // namespace ui
