/*
 * Shows a row for each rarity, in which the player picks what happens to found gear. A press
 * writes into the setting of the saved account, and Show reads it back from there to mark the
 * choice, so the rows hold no copy of it.
 */
#include "game/ui/screens/items/AutoActionSettingWindow.h"

#include "engine/core/Enumeration.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"

namespace ui {

namespace {

using Option = model::AutoOperationLootSetting::ActionType;

model::AutoOperationLootSetting& Setting() {
  return app::App::SavedGame().Account().autoOperationLootSetting;
}

}  // namespace

void ActionCell::Describe(engine::Description<ActionCell>& d) {
  d.Inherit<RarityRow>();
  FIELDS(options);
}

void ActionCell::OnCreate() {
  for (const auto& option : engine::Members<Option>()) {
    // The children must be named exactly like the members of Option. Rarity() is read at the
    // press, so the handler follows the rarity the row has then.
    Listen(options->Child(option.name).Need<engine::Button>().onPressed,
           [this, action = option.value] { Setting().ChangeSetting(Rarity(), action); });
  }
}

void ActionCell::Show(config::RarityEnum rarity) {
  ShowRarity(rarity);
  // Goes through all options, not just the chosen one, so the former choice loses its mark.
  for (const auto& option : engine::Members<Option>()) {
    const bool isChosen = option.value == Setting().GetSetting(rarity);
    ShowChosen(options->Child(option.name), isChosen, engine::PanelStyle::Recess);
  }
}

void AutoActionSettingWindow::Describe(engine::Description<AutoActionSettingWindow>& d) {
  FIELDS(block);
}

void AutoActionSettingWindow::Refresh() {
  ShowEach(block, config::Rarity::GetRarities(), [](ActionCell& row, config::RarityEnum rarity) { row.Show(rarity); });
}

}  // namespace ui
