/*
 * Shows the hero's buffs and the interactive objects near him, and tells the tutorial about the
 * latter. Objects enter and leave `near`, from which Refresh counts them by kind and Press picks
 * one to use. Buffs live apart from this in rows copied from a template, each of which hides
 * itself when its time is up.
 */
#include "game/ui/screens/ingame/NotificationsView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Enumeration.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/combat/SkillEffect.h"
#include "game/foundation/Texts.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::InteractiveType;

// Buffs

void BuffNotificationView::Describe(engine::Description<BuffNotificationView>& d) {
  FIELDS(icon, count);
}

void BuffNotificationView::Show(float duration) {
  // Counted from now, not added: a 10 s buff renewed with 4 s left lasts 10 s more, not 14.
  end = engine::Time::Now() + duration;
  // The icon is found by the row's name, so the row must be named before Show.
  icon->SetIcon(Owner().Name());
  Owner().SetActive(duration > 0);
}

void BuffNotificationView::OnUpdate() {
  const double timeLeft = end - engine::Time::Now();
  if (timeLeft <= 0) return Owner().SetActive(false);
  // Rounded up, so 4.2 s read as 5 and the row is gone before a 0 could appear.
  const int seconds = static_cast<int>(std::ceil(timeLeft));
  if (std::exchange(shown, seconds) != seconds) count->SetText(foundation::MinutesAndSeconds(seconds));
}

// Each buff has a row named after it, which is kept for reuse.
void NotificationsView::ShowBuffEffectNotification(const combat::BuffEffect& effect) {
  engine::Object& list = *buff->Owner().Parent();
  engine::Object* row = list.Find(effect.UIID);
  if (!row) {
    row = &engine::Instantiate(buff->Owner(), &list);
    row->SetName(effect.UIID);
  }
  row->Need<BuffNotificationView>().Show(effect.Duration);
}

// Interactive objects

void NotificationsView::Describe(engine::Description<NotificationsView>& d) {
  FIELDS(notices, buff);
  OPERATIONS(Press);
}

void NotificationsView::ShowInteractiveItemNearNotification(world::InteractiveRoomItem& item) {
  // An object already listed is ignored, or it would count twice and report its use twice.
  if (std::ranges::find(near, &item) != near.end()) return;
  near.push_back(item);
  uses.push_back(item.OnActivate.Connect([this] { ReportAction(app::actions::ObjectUsed); }));
  Invalidate();
  // Only the first object is reported; later ones merely raise a count. While the view is off
  // nothing is said, because OnEnable reports it then.
  if (Running() && near.size() == 1) ReportAction(app::actions::ObjectNear);
}

void NotificationsView::HideInteractiveItemNearNotification(world::InteractiveRoomItem& item) {
  if (std::erase(near, &item) == 0) return;
  // Comes before the early return, since the count drops even when other objects remain.
  Invalidate();
  if (!near.empty()) return;
  uses.clear();
  if (Running()) ReportAction(app::actions::ObjectGone);
}

void NotificationsView::HideAllInteractiveItemNearNotifications() {
  // Noted before clearing, so that ObjectGone is reported only if something was near.
  const bool hadAny = !near.empty();
  near.clear();
  uses.clear();
  Invalidate();
  // A duration of 0 hides a row but keeps it for the next buff of that name.
  for (auto* each : buff->Owner().Parent()->AllInSubtree<BuffNotificationView>()) each->Show(0);
  if (Running() && hadAny) ReportAction(app::actions::ObjectGone);
}

void NotificationsView::Press(const std::string& kindName) {
  if (taps.IsSecond()) return;
  const auto kind = engine::Parse<InteractiveType>(kindName);
  // Objects are appended as they come near, so this finds the earliest of its kind. References
  // that no longer hold an object are passed over.
  const auto first = std::ranges::find_if(near, [kind](const auto& item) { return item && item->Kind() == kind; });
  // The use itself is reported through OnActivate, not here.
  if (first != near.end()) (*first)->OnClick();
}

void NotificationsView::Refresh() {
  for (const auto& [name, kind] : engine::Members<InteractiveType>()) {
    const auto count = std::ranges::count_if(near, [kind](const auto& item) { return item && item->Kind() == kind; });
    // A kind's number is its index in `notices`, so the buttons must be listed in the order of the
    // enumeration. For a kind beyond the list, at() throws.
    engine::Object& notice = notices.at(static_cast<size_t>(kind))->Owner();
    notice.SetActive(count > 0);
    notice.GetInSubtree<engine::Label>()->SetText(std::to_string(count));
  }
}

// The notifications appear and disappear with the whole HUD, so the tutorial must know about that too.
void NotificationsView::OnEnable() {
  View::OnEnable();
  if (!near.empty()) ReportAction(app::actions::ObjectNear);
}

void NotificationsView::OnDisable() {
  if (!near.empty()) ReportAction(app::actions::ObjectGone);
}

void NotificationsView::ReportAction(const char* action) const {
  // The view can be switched on or off while no game exists; then there is nobody to tell.
  GuiManager* gui = app::App::HasGame() ? app::App::Game().Gui() : nullptr;
  if (gui && app::App::Service<app::Gates>().IsOpen(app::Gate::IsSpawnInteractiveBonusEntrance))
    gui->ReportAction(action);
}

}  // namespace ui
