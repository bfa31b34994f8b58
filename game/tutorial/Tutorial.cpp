#include "game/tutorial/Tutorial.h"

#include <algorithm>
#include <limits>

#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/assets/ResourceManager.h"
#include "game/config/GearType.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "game/tutorial/Gifts.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/skills/SkillInfoView.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

using app::App;
using app::Gate;

namespace {

// The steps during which a gate is open.
struct Opening {
  Gate gate;
  int first, last = std::numeric_limits<int>::max();
};

constexpr Opening openings[] = {
    {Gate::IsInventoryButtonInteractive, 210},
    {Gate::PortalButtonActive, 310},
    {Gate::IsPotionActive, 320},
    {Gate::IsSlotInteractive, 400},
    {Gate::IsSlotEquipInteractive, 421},
    {Gate::IsSellItemInteractive, 450},
    {Gate::IsSpawnMobLoot, 461},
    {Gate::IsSkillUpgraded, 535},
    {Gate::IsSpawnInteractiveItems, 602},
    {Gate::IsMainMenuAvailable, 697},
    {Gate::IsQuestButtonInteractive, 720},
    {Gate::IsOpenShop, 820},
    {Gate::IsCanSharp, 910},
    {Gate::IsRecycleItemInteractive, 1010},
    {Gate::IsOpenCraft, 1100},
    {Gate::IsMazeOpen, 1212},
    {Gate::WasSocketingTutorPassed, 1361},
    {Gate::IsTowerOpen, 1412},
    // Only during a lesson
    {Gate::IsUseExpToPortalSlider, -10, 319},
    {Gate::IsFirstBossTutorial, 301, 340},
    {Gate::IsSpawnInteractiveBonusEntrance, 602, 610},
    {Gate::IsShopTutorActive, 800, 840},
    {Gate::IsShopTutorGenerateSecond, 811, 840},
    {Gate::DoSharpeningStateTrick, 930, 940},
    {Gate::IsMazeTutorActive, 1210, 1240},
    {Gate::IsInTowerTutorial, 1430, 1430},
};

constexpr int firstWithOffers = 903, lastInDanger = 1440;

}  // namespace

Tutorial::Tutorial(app::Gates& gates, model::Data& data) : gates(gates), data(data) {}

// What it hears

void Tutorial::FollowChoice(ui::GuiManager& choice) {
  if (data.Player().Characters().empty()) Follow(choice);
}

void Tutorial::FollowSession(ui::GuiManager& session) {
  Follow(session);
  if (!gui) return;
  app::Session<ui::RunScreens>().OnLevelReached = [this] { road.ReachLevel(); };
  session.Listen(App::Game().Fight.OnEnded, [this](const config::DungeonLocation&, app::FightEnd end) {
    if (end == app::FightEnd::Won) road.Hear("fight won");
  });
}

void Tutorial::Follow(ui::GuiManager& shown) {
  if (App::Start().IsStraightIn() || !IsWanted.Get()) return;
  gui = shown;
  shown.Listen(shown.OnWindow,
               [this](std::string_view name, bool opens, const std::any&) { HearOfWindow(name, opens); });
  shown.Listen(shown.OnTold, [this](std::string_view what, const std::any&) {
    const bool isExpected = road.Hear(what) || what == "hide_offline_result";  // which the hall says each time
    Report(isExpected, what);
  });
  engine::Instantiate(App::Service<assets::ResourceManager>().Load("Prefabs/UI/TutorialCanvas"), &shown.Owner());
  SetGates();
}

void Tutorial::HearOfWindow(std::string_view name, bool opens) {
  if (opens) return Report(road.HearOfWindow(name), name);
  // A skill's window also closes when the player goes on to choose its slot.
  const bool choosesSlot = name == "SkillInfo" && gui->Screen<ui::SkillsInterface>().IsChoosingSlot();
  road.Hear(choosesSlot ? "skill_unlocking_equip_button_pressed" : std::string(name) + " closed");
}

void Tutorial::Press() {
  road.Hear(pressed);
}

// Once for each step
void Tutorial::Report(bool isExpected, std::string_view event) {
  if (isExpected || std::exchange(hasReported, true)) return;
  data.Context().analytics.Did("tutorial_error", {{"state", Now().name}, {"event", std::string(event)}});
}

bool Tutorial::TryGoToBattle() {
  const bool mustGo = !gates.IsOpen(Gate::IsMainMenuAvailable);
  if (mustGo) GoToBattle();
  return mustGo;
}

void Tutorial::GoToBattle() {
  gui->CloseAll();
  App::FSM().Event(app::events::GoIntoBattle);
}

// What the road asks

int Tutorial::Level() const {
  return data.Hero().Level();
}

bool Tutorial::Is(Fact fact) const {
  if (fact == Fact::Always) return true;
  model::Character& hero = data.Hero();
  const auto first = [&] { return gui->Screen<ui::SkillsInterface>().FirstSkill().GroupID; };
  const auto shown = [&] { return gui->Screen<ui::SkillInfoView>().Skill(); };
  const bool takesAll = std::ranges::all_of(hero.Skills, [](const auto& skill) { return skill->IsEquipped(); });
  const model::Socket& socket = hero.Equipment.At(config::GearTypeEnum::Weapon).Sockets.front();
  switch (fact) {
    case Fact::Always:
      return true;
    case Fact::CanLearnFirst:
      return hero.CanUnlockSkill(first());
    case Fact::CanLearnShown:
      return hero.CanUnlockSkill(shown());
    case Fact::CanImproveFirst:
      return hero.IsSkillUpgradeAllowed(first());
    case Fact::HasLearnt:
      return !takesAll;
    case Fact::TakesAll:
      return takesAll;
    case Fact::HasImproved:
      return hero.HasAnyUpgradedSkill();
    case Fact::HasOpenSocket:
      return socket.WasUnlocked;
    case Fact::HasGemInSocket:
      return socket.SocketedStone.Value() != nullptr;
  }
  return false;
}

std::string Tutorial::Where() const {
  if (const ui::Window* top = gui->Top()) return std::string(top->WindowName());
  return App::FSM().StateName() == app::states::Game ? "Ingame" : "";
}

const Step* Tutorial::Find(std::string_view name) const {
  const auto found = std::ranges::find(steps, name, &Step::name);
  return found == steps.end() ? nullptr : &*found;
}

// The later of the hero's own and that of the account: who has learnt it with one hero knows it with all.
std::string Tutorial::Stage() const {
  const Step* latest = Find("Loading.AwaitingLevel2");
  for (const std::string& name : {data.Player().Record().TutorialStageGlobal, data.Hero().Record().TutorialStage}) {
    const Step* step = Find(name);
    if (!step && !name.empty()) LOG_ERROR("There is no lesson \"{}\" to go on with", name);
    if (step && step->id >= latest->id) latest = step;
  }
  return latest->name == "TutorialEnded" ? "AwaitingOfflineResult" : latest->name;
}

// What a step does

void Tutorial::Begin(const Step& step) {
  hasReported = false;
  data.Context().analytics.Did("tutorial_change_state", {{"to_state", step.name}});
  SetGates();
  if (step.gift != Gift::None) Give(step.gift);
  if (&step != &Now()) return;  // that has led on
  Save(step);
  OnStep.RaiseEach();
}

// With what it has given
void Tutorial::Save(const Step& step) {
  if (step.saved.empty()) return;
  const auto idOf = [](const Step* found) { return found ? found->id : 0; };
  std::string& ofAll = data.Player().Record().TutorialStageGlobal;
  if (idOf(Find(ofAll)) < idOf(Find(step.savedForAll))) ofAll = step.savedForAll;
  data.Context().Changed();
  data.Context().analytics.Did("tutorial_save_state", {{"state", step.saved}});
  std::string& own = data.Hero().Record().TutorialStage;
  if (std::exchange(own, step.saved) != step.saved) data.ForceSave();
}

void Tutorial::ShowLevelUp() {
  app::Session<ui::RunScreens>().ShowPopupLevelUp();
}

void Tutorial::SetGates() {
  const int id = road.Id();
  for (const auto& [gate, first, last] : openings) gates.Open(gate, id >= first && id <= last);
  const bool waits = Now().kind == Kind::Waits;
  gates.Open(Gate::IsCanDeath, id > lastInDanger || Now().isDeadly);
  gates.Open(Gate::CanShowSpecialOffer, waits && id >= firstWithOffers);
  gates.Open(Gate::CanContinueWithOfflineResult, waits);
}

}  // namespace tutorial
