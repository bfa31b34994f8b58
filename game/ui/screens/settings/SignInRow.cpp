/*
 * Links the game to the name that the sign-in service knows, and can unlink it again. A press
 * starts Login, or asks for confirmation before Unlink if the name is already linked. Both
 * routines set isWaiting until their answers are in, and Refresh turns that flag and the linked
 * name into the button's text and state. If the name belongs to another account, the player
 * decides in a window, and SwitchAccount then takes that account over and sends Reload.
 */
#include "game/ui/screens/settings/SignInRow.h"

#include "engine/data/Files.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/account/LinkedName.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/StartOptions.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/ReadSave.h"
#include "game/model/save/Save.h"
#include "game/ui/screens/settings/OtherAccountWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"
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
// Compares the linked name with the one the service knows now, so a link to a different name
// counts as not logged in.
bool IsLoggedIn() {
  return account::LinkedName::Get() == KnownName();
}

}  // namespace

void SignInRow::Describe(engine::Description<SignInRow>& d) {
  FIELDS(allowLogout, login, button, buttonText);
  FUNCTIONS(OnButtonClick);
}

// A game started directly in a dungeon has no account.
void SignInRow::OnCreate() {
  RefreshOn(LinkedName().onChanged);
  Owner().SetActive(!KnownName().empty() && !App::StartOptions().StartsInFight());
}

// Makes the button usable again even if an earlier routine never reached its own
// SetWaiting(false).
void SignInRow::OnEnable() {
  SetWaiting(false);
}

void SignInRow::SetWaiting(bool value) {
  isWaiting = value;
  Invalidate();
}

void SignInRow::Refresh() {
  login->SetText(KnownName());
  const char* text = "uilabel_signin_button";
  if (isWaiting)
    text = "uilabel_signin_waiting";
  else if (IsLoggedIn())
    text = allowLogout ? "uilabel_signin_unlink" : "uilabel_signin_status";
  // With a linked name and allowLogout false, this is false: the button then only states the
  // status, and the same text key serves as the reason why it is disabled.
  const bool canPress = !isWaiting && (allowLogout || !IsLoggedIn());
  buttonText->SetText(Translate(text));
  button->SetDisabledReason(canPress ? "" : text);
}

void SignInRow::OnButtonClick() {
  if (IsLoggedIn())
    AskForLogout();
  else
    Login();
}

// Two requests in a row: the service's name first, then the link, which needs that name. If the
// first fails, no notice appears and the row just stops waiting.
engine::Routine SignInRow::Login() {
  SetWaiting(true);
  const auto name = App::Service<services::SignIn>().Login();
  co_await name;
  if (name.Succeeded()) {
    const auto linked = LinkedName().Link(name.Value());
    co_await linked;
    if (linked.Failed())
      ShowFailure(linked.Error());
    else if (LinkedName().BelongsToOther(linked.Value()))
      AskForSwitch(linked.Value());
  }
  SetWaiting(false);
}

void SignInRow::AskForLogout() {
  Gui().ShowPopup<MessageWindow>(Message{.title = "uilabel_signin_unlink_confirmation_title",
                                         .description = "uilabel_signin_unlink_confirmation_description",
                                         .confirmButtonText = "uilabel_signin_unlink",
                                         .cancelButtonText = "cancel",
                                         .onConfirm = [this] { Unlink(); },
                                         .onCancel = [] {}});
}

engine::Routine SignInRow::Unlink() {
  SetWaiting(true);
  const auto unlinked = LinkedName().Unlink();
  co_await unlinked;
  if (unlinked.Failed()) ShowFailure(unlinked.Error());
  SetWaiting(false);
}

void SignInRow::ShowFailure(const std::string& error) {
  Gui().ShowNotice(error == "401" ? "uilabel_signin_refused" : "uilabel_signin_failed");
}

// The choice between two accounts

void SignInRow::AskForSwitch(const online::LinkProfileResponse& other) {
  try {
    const auto save = model::ReadSave(other.playerProfile.playerSave);
    // The callback copies the response, because the reference comes from a local of Login that is
    // gone by the time the player decides.
    Gui().ShowPopup<OtherAccountWindow>(*save, [this, other] { SwitchAccount(other); });
  } catch (const model::NewerSave& newer) {
    Gui().ShowNotice(newer.what());
  }
}

void SignInRow::SwitchAccount(const online::LinkProfileResponse& other) {
  try {
    LinkedName().SwitchAccount(other);
    // Reached only if SwitchAccount didn't throw. After a FileError there is no reload, just a
    // notice that names the folder of the saved game.
    App::FSM().Event(app::Event::Reload);
  } catch (const engine::FileError&) {
    Gui().ShowNotice(Translate("uilabel_notkept_description", App::SavedGame().Folder().string()),
                     "uilabel_notkept_title");
  }
}

}  // namespace ui
