#pragma once
#include "engine/scene/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/windows/View.h"

namespace online {
struct LinkProfileResponse;
}

namespace ui {

// The row with the name under which the player can sign in. Hidden if the sign-in service doesn't know one.
class SignInRow : public View {
 public:
  static void Describe(engine::Description<SignInRow>& d);
  void OnCreate() override;
  void OnEnable() override;
  void OnButtonClick();

 private:
  void Refresh() override;
  void SetWaiting(bool value);
  engine::Routine Login();
  engine::Routine Unlink();
  void AskForLogout();
  void AskForSwitch(const online::LinkProfileResponse& other);
  void SwitchAccount(const online::LinkProfileResponse& other);
  void ShowFailure(const std::string& error);

  bool allowLogout = false;
  bool isWaiting = false;  // for the server's answer; reset when the row appears again
  engine::Ref<engine::Label> login, buttonText;
  engine::Ref<engine::Button> button;
};

}  // namespace ui
