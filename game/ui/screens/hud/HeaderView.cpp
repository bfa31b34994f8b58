#include "game/ui/screens/hud/HeaderView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/shop/ShopScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

namespace {

void ShowAmount(engine::Label& label, int& shown, int amount) {
  if (std::exchange(shown, amount) != amount) label.SetText(presentation::NumberFormatter::Format(amount));
}

}  // namespace

void HeaderView::Describe(engine::Description<HeaderView>& d) {
  FIELDS(playerIcon, playerName, playerLevel, playerLevelBar, soft, hard, shopSigns);
  FUNCTIONS(OpenEquipment, OpenGoldShop, OpenCrystalShop);
}

void HeaderView::OnCreate() {
  auto& gates = app::App::Service<app::Gates>();
  const auto updateSigns = [this, &gates] {
    for (auto& sign : shopSigns) sign->SetActive(gates.IsOpen(app::Feature::Shop));
  };
  Listen(gates.OnChanged, updateSigns);
  Listen(engine::OnLanguageChanged(), [this] { shownSoft = shownHard = -1; });
  updateSigns();
}

void HeaderView::OnEnable() {
  const model::Hero& hero = Hero();
  playerIcon->SetIcon(IconOf(hero.Class));
  playerName->SetText(hero.Name);
}

void HeaderView::OnLateUpdate() {
  const model::Hero& hero = Hero();
  ShowAmount(*soft, shownSoft, hero.Gold);
  ShowAmount(*hard, shownHard, app::App::SavedGame().Account().Crystals);
  const int experience = hero.Experience;
  if (std::exchange(shownExperience, experience) == experience) return;
  playerLevel->SetText(std::to_string(hero.Level()));
  playerLevelBar->SetAmount(LevelProgress());
}

bool HeaderView::RefuseDuringFight() const {
  const bool isInRun = app::App::FSM().CurrentState() == app::State::Game;
  if (!isInRun || app::Session<creatures::HeroBody>().IsInOrdinaryRoom()) return false;
  app::Session<GuiManager>().Notify("uilabel_textnotification_fightfirst", "info");
  return true;
}

static void NotifyAlreadyThere() {
  app::Session<GuiManager>().Notify(engine::Translate("uilabel_header_alreadythere"), "info");
}

void HeaderView::OpenEquipment() {
  if (RefuseDuringFight()) return;
  if (app::App::FSM().CurrentState() == app::State::Equipment) return NotifyAlreadyThere();
  app::App::FSM().Event(app::Event::ShowEquipment);
}

void HeaderView::OpenShop(config::CurrencyEnum sold) const {
  if (RefuseDuringFight()) return;
  auto& shop = app::Session<GuiManager>().GetWindow<ShopScreen>();
  if (shop.IsShowing(sold)) return NotifyAlreadyThere();
  app::App::FSM().Event(app::Event::ShowShop);
  shop.ShowSection(sold);
}

}  // namespace ui
