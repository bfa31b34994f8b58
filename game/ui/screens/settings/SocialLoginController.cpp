/*
 * Lets the player tie the game to the name from the sign-in service, or undo this. OnButtonClick
 * chooses between Login and the question that leads to Unlink. While one of these routines waits
 * for an answer, isWaiting blocks the button through Refresh, which also runs when the linked name
 * changes. A name that already belongs to another account leads to AskForSwitch, and from there,
 * if the player agrees, to SwitchAccount and a reload of the game.
 */
#include "game/ui/screens/settings/SocialLoginController.h"

#include "engine/data/Files.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/account/LinkedName.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/StartOptions.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/save/ReadSave.h"
#include "game/model/save/Save.h"
#include "game/ui/screens/settings/RestoreConfirmationWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindowView.h"
#include "services/SignIn.h"

namespace ui {

using app::App;
using engine::Translate;

namespace {

account::LinkedName& LinkedName() {
  return App::Service<account::LinkedName>();
}
std::string KnownName() {
  return App::Service<services::SignIn>().Name();
}
bool IsLoggedIn() {
  return account::LinkedName::Get() == KnownName();
}

}  // namespace

void SocialLoginController::Describe(engine::Description<SocialLoginController>& d) {
  FIELDS(allowLogout, login, button, buttonText);
  OPERATIONS(OnButtonClick);
}

// A game started directly in a dungeon has no account.
void SocialLoginController::OnCreate() {
  // The subscription keeps the button's text in step with the link, whereas the row's visibility
  // is decided just once, here.
  RefreshOn(LinkedName().OnChanged);
  Owner().SetActive(!KnownName().empty() && !App::StartOptions().StartsInFight());
}

void SocialLoginController::OnEnable() {
  SetWaiting(false);
}

// The flag has no effect by itself: Invalidate asks for the Refresh that shows it, so change
// isWaiting only through this method.
void SocialLoginController::SetWaiting(bool value) {
  isWaiting = value;
  Invalidate();
}

void SocialLoginController::Refresh() {
  login->SetText(KnownName());
  const char* text = "uilabel_signin_button";
  if (isWaiting)
    text = "uilabel_signin_waiting";
  else if (IsLoggedIn())
    text = allowLogout ? "uilabel_signin_unlink" : "uilabel_signin_status";
  const bool canPress = !isWaiting && (allowLogout || !IsLoggedIn());
  buttonText->SetText(Translate(text));
  button->SetDisabledReason(canPress ? "" : text);
}

// Checks neither isWaiting nor allowLogout, but relies on Refresh having disabled the button in
// those cases.
void SocialLoginController::OnButtonClick() {
  if (IsLoggedIn())
    AskForLogout();
  else
    Login();
}

engine::Routine SocialLoginController::Login() {
  SetWaiting(true);
  const auto name = App::Service<services::SignIn>().Login();
  co_await name;
  if (name.Succeeded()) {
    const auto linked = LinkedName().Link(name.Value());
    // The result can be read only after this wait. A link that succeeds may still name another
    // account as the owner, so that is checked separately from failure.
    co_await linked;
    if (linked.Failed())
      ShowFailure(linked.Error());
    else if (LinkedName().BelongsToOther(linked.Value()))
      AskForSwitch(linked.Value());
  }
  SetWaiting(false);
}

void SocialLoginController::AskForLogout() {
  Gui().ShowPopup<MessageWindowView>(MessageWindow{.Title = "uilabel_signin_unlink_confirmation_title",
                                                   .Description = "uilabel_signin_unlink_confirmation_description",
                                                   .ConfirmButtonText = "uilabel_signin_unlink",
                                                   .CancelButtonText = "cancel",
                                                   .OnConfirm = [this] { Unlink(); },
                                                   .OnCancel = [] {}});
}

engine::Routine SocialLoginController::Unlink() {
  SetWaiting(true);
  const auto unlinked = LinkedName().Unlink();
  co_await unlinked;
  if (unlinked.Failed()) ShowFailure(unlinked.Error());
  SetWaiting(false);
}

void SocialLoginController::ShowFailure(const std::string& error) {
  // Only the exact text "401" counts as a refusal; any other error gets the general notice.
  Gui().ShowNotice(error == "401" ? "uilabel_signin_refused" : "uilabel_signin_failed");
}

// The choice between two accounts

void SocialLoginController::AskForSwitch(const online::LinkProfileResponse& other) {
  try {
    // Reading the other account's save comes before the question, since the window shows its
    // content. If it throws NewerSave, the player sees that message instead and can't switch.
    const auto save = model::ReadSave(other.playerProfile.playerSave);
    // Captures the response by value: it has to last until the player confirms, long after Login
    // has moved on.
    Gui().ShowPopup<RestoreConfirmationWindow>(*save, [this, other] { SwitchAccount(other); });
  } catch (const model::NewerSave& newer) {
    Gui().ShowNotice(newer.what());
  }
}

void SocialLoginController::SwitchAccount(const online::LinkProfileResponse& other) {
  try {
    LinkedName().SwitchAccount(other);
    App::FSM().Event(app::Event::Reload);
  } catch (const engine::FileError&) {
    Gui().ShowNotice(Translate("uilabel_notkept_description", App::Data().Folder().string()), "uilabel_notkept_title");
  }
}

}  // namespace ui
