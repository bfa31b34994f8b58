#include "game/ui/screens/settings/GDPRWindow.h"

#include "engine/scene/Description.h"
#include "game/config/TaskRecords.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

namespace {

int LatestVersion() {
  return Stuff().GetLatestPrivacyPolicy().Version;
}

}  // namespace

bool GDPRWindow::IsDue() {
  return !WerePrivacyPolicySeen.Get() || SeenPrivacyPolicyVersion.Get() < LatestVersion();
}

void GDPRWindow::Describe(engine::Description<GDPRWindow>& d) {
  OPERATIONS(OnAcceptClick);
}

void GDPRWindow::OnAcceptClick() {
  SeenPrivacyPolicyVersion.Set(LatestVersion());
  WerePrivacyPolicySeen.Set(true);
  foundation::SavePreferences();
  Close();
}

void GDPRWindow::Leave() {
  Gui().ShowExitScreen();
}

}  // namespace ui
