/*
 * Decides whether the player still has to accept the privacy policy, and records it when they do.
 * OnAcceptClick stores the version that IsDue compares with.
 */
#include "game/ui/screens/settings/GDPRWindow.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/config/TaskRecords.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/common/Tables.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

namespace {

int LatestVersion() {
  return Tables().GetLatestPrivacyPolicy().Version;
}

}  // namespace

bool GDPRWindow::IsDue() {
  // Both preferences count. With version 3 accepted and 4 in the tables, 3 < 4 makes the window
  // due again.
  return !werePrivacyPolicySeen.Get() || seenPrivacyPolicyVersion.Get() < LatestVersion();
}

void GDPRWindow::Describe(engine::Description<GDPRWindow>& d) {
  FUNCTIONS(OnAcceptClick);
}

void GDPRWindow::OnAcceptClick() {
  seenPrivacyPolicyVersion.Set(LatestVersion());
  werePrivacyPolicySeen.Set(true);
  // Saved before the event, so the state machine moves on with the acceptance already stored.
  foundation::SavePreferences();
  Close();
  app::App::FSM().Event(app::Event::TermsAccepted);
}

void GDPRWindow::Leave() {
  AskToQuit(Gui());
}

}  // namespace ui
