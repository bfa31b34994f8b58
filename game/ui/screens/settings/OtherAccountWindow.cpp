/*
 * Presents the save of another account, so that the player can compare it before confirming. Show
 * takes the save and the callback and has to come before Refresh, which reads both the save and
 * the player's own game. Refresh fills one OtherAccountHero per hero in that save. Confirming
 * closes the window and runs the callback; nothing here replaces a save itself.
 */
#include "game/ui/screens/settings/OtherAccountWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/HeroLookups.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

using engine::Translate;
using presentation::NumberFormatter::Format;

void OtherAccountHero::Describe(engine::Description<OtherAccountHero>& d) {
  FIELDS(avatar, nameText, levelText, softCurrencyAmountText, expProgress);
}

void OtherAccountHero::Refresh(const model::save::Hero& hero) {
  // Level and progress aren't read from the save but worked out from the hero's experience.
  const config::HeroLookups heroes(Tables());
  const auto experience = static_cast<float>(hero.experience);
  avatar->SetIcon(IconOf(heroes.GetPlayerClass(hero.id)));
  nameText->SetText(hero.name);
  levelText->SetText(LevelText(heroes.GetPlayerLevel(experience)));
  expProgress->SetAmount(heroes.GetPlayerLevelProgress(experience));
  softCurrencyAmountText->SetText(Format(hero.shop.soft));
}

void OtherAccountWindow::Describe(engine::Description<OtherAccountWindow>& d) {
  FIELDS(lastEntryDateText, hardCurrencyAmountText, character, message2);
  FUNCTIONS(OnOkButtonClick);
}

void OtherAccountWindow::Show(const model::save::PlayerSave& newOther, std::function<void()> newOnOk) {
  // Migration changes the save, so it works on a copy and leaves the caller's object as it was.
  // After that, the window holds the copy as const.
  auto save = std::make_shared<model::save::PlayerSave>(newOther);
  model::MigrateSave(*save, Tables());
  other = std::move(save);
  onOk = std::move(newOnOk);
}

// Empty if no hero of the account has been played yet.
static std::string LastEntry(const model::save::PlayerSave& account, engine::DateTime now) {
  // The default value doubles as "never": it remains if there are no heroes or none has a later
  // update.
  engine::DateTime last;
  for (const model::save::Hero& hero : account.characters) last = std::max(last, hero.lastUpdate);
  if (last == engine::DateTime()) return {};
  // At least one minute, so a hero played 20 seconds ago, or one whose time lies ahead of this
  // clock, still gives a sensible text.
  const engine::TimeSpan away = std::max<engine::TimeSpan>(now - last, std::chrono::minutes(1));
  return Translate("uilabel_restoreconfirmationwindow_lastentry",
                   FormatTime(away, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes));
}

void OtherAccountWindow::Refresh() {
  model::SavedGame& mine = app::App::SavedGame();
  lastEntryDateText->SetText(LastEntry(*other, mine.Context().clock.Time()));
  hardCurrencyAmountText->SetText(Format(other->hard));
  ShowEach(character, other->characters, [](auto& row, const model::save::Hero& hero) { row.Refresh(hero); });
  // Without heroes of their own, the player has nothing to lose, so the warning stays hidden.
  message2->SetActive(!mine.Account().Heroes().empty());
}

void OtherAccountWindow::OnOkButtonClick() {
  Close();
  onOk();
}

}  // namespace ui
