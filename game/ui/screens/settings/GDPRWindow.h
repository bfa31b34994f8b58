#pragma once
#include "game/foundation/Preference.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Asks the player to accept the terms and the privacy policy, once for each version. The only other way out is to quit
// the game.
class GDPRWindow : public Window {
 public:
  inline static const foundation::Preference<bool> werePrivacyPolicySeen{"were_privacy_policy_seen", false};
  inline static const foundation::Preference<int> seenPrivacyPolicyVersion{"seen_privacy_policy_version", -1};
  static bool IsDue();

  static void Describe(engine::Description<GDPRWindow>& d);
  void OnAcceptClick();
  void Leave() override;

 private:
  void Refresh() override {}
};

}  // namespace ui
