/*
 * Shows the selected hero's icon, name, level and money, and opens the equipment. Icon and name
 * are written when the view is enabled; the rest is compared each frame with the shown values and
 * written only on a change. OpenEquipment just sends an event to the state machine, which decides
 * what follows.
 */
#include "game/ui/screens/ingame/HeaderView.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/Locations.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/framework/Icons.h"

namespace ui {

namespace {

// The caller's `shown` is updated along with the label, so each label needs a variable of its own.
// These start at -1, which lets an amount of 0 be written the first time.
void Write(engine::Label& label, int& shown, int amount) {
  if (std::exchange(shown, amount) != amount)
    label.SetText(presentation::NumberFormatter::Format(static_cast<float>(amount)));
}

}  // namespace

void HeaderView::Describe(engine::Description<HeaderView>& d) {
  d.Field("playerIcon", &HeaderView::playerIcon);
  d.Field("playerName", &HeaderView::playerName);
  d.Field("playerLevel", &HeaderView::playerLevel);
  d.Field("playerLevelBar", &HeaderView::playerLevelBar);
  d.Field("soft", &HeaderView::soft);
  d.Field("hard", &HeaderView::hard);
  d.Operation("OpenEquipment", &HeaderView::OpenEquipment);
}

void HeaderView::OnEnable() {
  const model::Character& hero = app::App::Data().Hero();
  playerIcon->SetIcon(IconOf(hero.Class));
  playerName->SetText(hero.Name);
}

void HeaderView::OnLateUpdate() {
  const model::Player& player = app::App::Data().Player();
  const model::Character& hero = player.GetSelectedCharacter();
  // Soft belongs to the character, hard to the player, so only hard is shared between characters.
  // Both come before the early return below, since money can change while experience doesn't.
  Write(*soft, shownSoft, hero.Soft);
  Write(*hard, shownHard, player.Hard);
  const int experience = hero.Experience;
  if (std::exchange(shownExperience, experience) == experience) return;
  playerLevel->SetText(std::to_string(hero.Level()));
  playerLevelBar->SetAmount(
      app::App::Service<config::StuffStorage>().Characters.GetPlayerLevelProgress(static_cast<float>(experience)));
}

void HeaderView::OpenEquipment() {
  foundation::StateMachine& flow = app::App::FSM();
  const creatures::Player* hero = app::App::Game().Player();
  const bool isInRun = flow.StateName() == "GameState";
  // During a run the equipment stays shut without a hero, while he takes no orders, in a boss room
  // and in the tower. Outside a run only the gate counts.
  const bool isBusy = isInRun && (!hero || !hero->TakesOrders() || hero->IsInBossRoom() ||
                                  dynamic_cast<const config::TowerLocation*>(app::App::Game().Location()));
  if (!isBusy && app::App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable))
    flow.UIEvent("equipment_button");
}

}  // namespace ui
