#include "game/ui/screens/settings/GDPRWindow.h"

#include "engine/scene/Description.h"
#include "game/model/save/PlayerPrefsWrapper.h"
#include "game/ui/things/Stuff.h"

namespace ui {

using model::PlayerPrefsWrapper;

namespace {

int LatestVersion() {
  return Stuff().GetLatestPrivacyPolicy().Version;
}

}  // namespace

bool GDPRWindow::IsDue() {
  return !PlayerPrefsWrapper::WerePrivacyPolicySeen.Get() ||
         PlayerPrefsWrapper::SeenPrivacyPolicyVersion.Get() < LatestVersion();
}

void GDPRWindow::Describe(engine::Description<GDPRWindow>& d) {
  d.Operation("OnAcceptClick", &GDPRWindow::OnAcceptClick);
}

void GDPRWindow::OnAcceptClick() {
  PlayerPrefsWrapper::SeenPrivacyPolicyVersion.Set(LatestVersion());
  PlayerPrefsWrapper::WerePrivacyPolicySeen.Set(true);
  PlayerPrefsWrapper::Save();
  Close();
}

}  // namespace ui
