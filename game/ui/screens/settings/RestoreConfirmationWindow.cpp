/*
 * Lets the player look at another account's save before they confirm it. Show stores a migrated
 * copy and the callback, and must be called before Refresh, which dereferences the copy. Refresh
 * lists the characters through RestoreConfirmationWindowCharacterView and takes the clock and the
 * player's own characters from the running game. The button only closes the window and calls back,
 * so the actual switch is up to whoever called Show.
 */
#include "game/ui/screens/settings/RestoreConfirmationWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/CharactersStuff.h"
#include "game/model/account/Data.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using engine::Translate;
using presentation::NumberFormatter::Format;

void RestoreConfirmationWindowCharacterView::Describe(engine::Description<RestoreConfirmationWindowCharacterView>& d) {
  FIELDS(avatar, nameText, levelText, softCurrencyAmountText, expProgress);
}

void RestoreConfirmationWindowCharacterView::Refresh(const model::save::Character& hero) {
  // The save holds experience but no level is read from it: the lookups derive both the level and
  // the bar's progress from the same number.
  const config::CharactersStuff heroes(Stuff());
  const auto experience = static_cast<float>(hero.Experience);
  avatar->SetIcon(IconOf(heroes.GetPlayerClass(hero.ID)));
  nameText->SetText(hero.Name);
  levelText->SetText(LevelText(heroes.GetPlayerLevel(experience)));
  expProgress->SetAmount(heroes.GetPlayerLevelProgress(experience));
  softCurrencyAmountText->SetText(Format(hero.Shop.Soft));
}

void RestoreConfirmationWindow::Describe(engine::Description<RestoreConfirmationWindow>& d) {
  FIELDS(lastEntryDateText, hardCurrencyAmountText, character, message2);
  OPERATIONS(OnOkButtonClick);
}

void RestoreConfirmationWindow::Show(const model::save::PlayerSave& newOther, std::function<void()> newOnOk) {
  // MigrateSave alters what it gets, hence the copy. The caller's save keeps its old form, and the
  // window shows the migrated one.
  auto save = std::make_shared<model::save::PlayerSave>(newOther);
  model::MigrateSave(*save, Stuff());
  other = std::move(save);
  onOk = std::move(newOnOk);
}

// Empty if no hero of the account has been played yet.
static std::string LastEntry(const model::save::PlayerSave& account, engine::DateTime now) {
  // Starts at the default time, which stands for "never played". An account without characters
  // keeps it and so gets an empty text.
  engine::DateTime last;
  for (const model::save::Character& hero : account.Characters) last = std::max(last, hero.LastUpdate);
  if (last == engine::DateTime()) return {};
  // Rounds short absences up to one minute. This also covers a negative difference, when the other
  // account was last updated at a time that this clock hasn't reached.
  const engine::TimeSpan away = std::max<engine::TimeSpan>(now - last, std::chrono::minutes(1));
  return Translate("uilabel_restoreconfirmationwindow_lastentry",
                   FormatTime(away, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes));
}

void RestoreConfirmationWindow::Refresh() {
  model::Data& mine = app::App::Data();
  lastEntryDateText->SetText(LastEntry(*other, mine.Context().clock.Time()));
  hardCurrencyAmountText->SetText(Format(other->Hard));
  ShowEach(character, other->Characters, [](auto& row, const model::save::Character& hero) { row.Refresh(hero); });
  // The warning only makes sense if the player has characters that could be replaced.
  message2->SetActive(!mine.Player().Characters().empty());
}

void RestoreConfirmationWindow::OnOkButtonClick() {
  // Closes first, so the callback runs when this window has already been told to close. Show must
  // have provided a callable one.
  Close();
  onOk();
}

}  // namespace ui
