/*
 * Fills the header from the hero and the account, and turns presses on it into events for the
 * state machine. Refresh copies all values anew and keeps none, so the header is only as current
 * as its last refresh. The buttons first check whether the player is already at the destination,
 * and then show a notice instead of raising the event again.
 */
#include "game/ui/screens/hud/HeaderView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/shop/ShopScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using presentation::NumberFormatter::Format;

void HeaderView::Describe(engine::Description<HeaderView>& d) {
  FIELDS(playerIcon, playerName, playerLevel, playerLevelBar, soft, hard, shopSigns);
  FUNCTIONS(OpenEquipment, OpenGoldShop, OpenCrystalShop);
}

void HeaderView::Refresh() {
  const model::Hero& hero = Hero();
  playerIcon->SetIcon(IconOf(hero.playerClass));
  playerName->SetText(hero.name);
  playerLevel->SetText(std::to_string(hero.Level()));
  playerLevelBar->SetAmount(LevelProgress());
  soft->SetText(Format(hero.Gold()));
  hard->SetText(Format(app::App::SavedGame().Account().Crystals()));
  const bool isShopOpen = app::App::Service<app::Gates>().IsOpen(app::Feature::Shop);
  for (auto& sign : shopSigns) sign->SetActive(isShopOpen);
}

static void NotifyAlreadyThere() {
  app::Session<GuiManager>().Notify(engine::Translate("uilabel_header_alreadythere"), "info");
}

void HeaderView::OpenEquipment() {
  if (app::App::FSM().CurrentState() == app::State::Equipment) return NotifyAlreadyThere();
  app::App::FSM().Event(app::Event::ShowEquipment);
}

// Unlike the equipment button, this asks about the section and not the state. With the crystals on
// display, a press on the gold button therefore isn't refused but goes on to the other section.
void HeaderView::OpenShop(config::CurrencyEnum sold) const {
  auto& shop = app::Session<GuiManager>().GetWindow<ShopScreen>();
  if (shop.IsShowing(sold)) return NotifyAlreadyThere();
  // The section is chosen only after the event that brings up the shop.
  app::App::FSM().Event(app::Event::ShowShop);
  shop.ShowSection(sold);
}

}  // namespace ui
