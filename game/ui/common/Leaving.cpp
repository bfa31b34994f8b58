#include "game/ui/common/Leaving.h"

#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Routine.h"
#include "game/app/Game.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/run/Run.h"
#include "game/shop/Advertisements.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

using app::App;
using engine::Translate;

bool CanGetUpAgain() {
  const bool wasBeatenByBoss = App::FSM().CurrentState() == app::State::DefeatedByBoss;
  return wasBeatenByBoss && !app::Session<run::Run>().heroWasResurrected &&
         app::Session<shop::Advertisements>().resurrection.IsAvailable();
}

// What the player would lose. Each function returns a sentence that follows the question, or nothing.

// Tries to save first, because the disk may have been full only at the last attempt, or only since then.
static std::string LostProgress() {
  if (!App::HasGame()) return "";
  App::SavedGame().ForceSave();
  return App::SavedGame().HasUnsavedProgress() ? " " + Translate("uilabel_exitscreen_progress") : "";
}

// Against a boss, an opponent in the arena or a floor of the tower. In the rest of a dungeon, the hero fights on alone.
static std::string LostFight() {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  const bool isFighting = hero && App::Game().fight.IsRunning() && !hero->IsInOrdinaryRoom();
  return isFighting || CanGetUpAgain() ? " " + Translate("uilabel_exitscreen_fight") : "";
}

// Says how many there are, for example 3 of 14, so that players know whether the boss is close.
static std::string LostScrolls() {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  if (!hero || !hero->BossPortal().NewRunCostsScrolls()) return "";
  const bool areAtStake = hero->BossPortal().IsCollecting() || !LostFight().empty();
  if (!areAtStake) return "";
  return " " + Translate("uilabel_exitscreen_scrolls", hero->Scrolls(), App::Game().Location()->scrollsAmount);
}

// Leaving the game

static std::string LossByQuitting() {
  return LostProgress() + LostFight() + LostScrolls();
}

void AskToQuit(GuiManager& gui) {
  std::string loss = LossByQuitting();
  if (loss.empty() && App::HasGame()) loss = " " + Translate("uilabel_exitscreen_nothing");
  gui.ShowPopup<MessageWindow>(Message{.description = Translate("uilabel_exitscreen_question") + loss,
                                       .confirmButtonText = "uilabel_exitscreen_leave",
                                       .cancelButtonText = "uilabel_exitscreen_stay",
                                       .onConfirm = [] { engine::Application::Quit(); },
                                       .onCancel = [] {},
                                       .isDangerous = true,
                                       .pausesGame = true,
                                       .name = quitQuestion});
}

bool IsAskedToQuit(const GuiManager& gui) {
  const Window* top = gui.Top();
  return top && top->WindowName() == quitQuestion;
}

// The loading screen would hide the question.
static engine::Routine AskAfterLoading(GuiManager& gui) {
  while (loading::LoadingQueue::Instance().IsLoading()) co_await engine::NextFrame();
  if (!IsAskedToQuit(gui)) AskToQuit(gui);  // players may try to close the window several times
}

void AskBeforeClosing(GuiManager& gui) {
  gui.Listen(engine::Application::OnClose(), [&gui](bool& mayQuit) {
    mayQuit = IsAskedToQuit(gui) || LossByQuitting().empty();
    if (!mayQuit) AskAfterLoading(gui);
  });
}

// Leaving a run

static void Ask(std::string question, const char* answer, std::function<void()> leave) {
  auto& gui = app::Session<GuiManager>();
  const auto stay = [&gui] { gui.ReportAction(app::actions::StayedInRun); };
  gui.ShowPopup<MessageWindow>(Message{.description = std::move(question),
                                       .confirmButtonText = answer,
                                       .cancelButtonText = "uilabel_exitscreen_stay",
                                       .onConfirm = std::move(leave),
                                       .onCancel = stay,
                                       .onClose = stay,
                                       .isDangerous = true});
}

static void Confirm(const char* question, const char* answer, const std::string& loss, std::function<void()> leave) {
  if (loss.empty()) return leave();
  Ask(Translate(question) + loss, answer, std::move(leave));
}

void GiveUpFight(std::function<void()> leave) {
  Confirm("uilabel_defeatview_giveup_question", "uilabel_defeatview_button_giveup", LostScrolls(), std::move(leave));
}

void LeaveRunForFight(std::function<void()> begin) {
  const char* fight = "uilabel_mazeview_button_fight";
  if (!App::Game().fight.IsHeroDead())
    return Confirm("uilabel_exitscreen_forfight", fight, LostScrolls(), std::move(begin));
  // This happened while the player was on another screen. Without the question, they would never learn of it.
  const bool losesScrolls = app::Session<creatures::HeroBody>().BossPortal().NewRunCostsScrolls();
  const std::string loss = losesScrolls ? " " + Translate("uilabel_defeatview_scrollslost") : "";
  Ask(Translate("uilabel_exitscreen_fallen") + loss, fight, std::move(begin));
}

// The restart reads the last save.
void ConfirmChangeOfHero(std::function<void()> restart) {
  Confirm("uilabel_settings_changehero_question", "uilabel_settings_changehero", LossByQuitting(), std::move(restart));
}

}  // namespace ui
