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

// What the player would lose

bool CanGetUpAgain() {
  const bool wasBeatenByBoss = App::FSM().CurrentState() == app::State::DefeatedByBoss;
  return wasBeatenByBoss && !app::Session<run::Run>().HeroWasResurrected &&
         app::Session<shop::Advertisements>().Resurrection.IsAvailable();
}

// A boss, an opponent in the arena or a floor of the tower. In the rest of a dungeon, the hero fights on alone.
static bool IsFightAtStake(const creatures::HeroBody& hero) {
  return (App::Game().Fight.IsRunning() && !hero.IsInOrdinaryRoom()) || CanGetUpAgain();
}

static bool AreScrollsAtStake(const creatures::HeroBody& hero) {
  return hero.BossPortal().NewRunCostsScrolls() && (hero.BossPortal().IsCollecting() || CanGetUpAgain());
}

// Tries to save first, because the disk may have been full only at the last attempt, or only since then.
static bool IsProgressAtStake() {
  App::SavedGame().ForceSave();
  return App::SavedGame().HasUnsavedProgress();
}

// The question ends with the number of scrolls, for example 3 of 14, so that players know whether the boss is close.
static std::string AskAboutScrolls(const char* question) {
  const int collected = app::Session<creatures::HeroBody>().Scrolls();
  return engine::Translate(question, collected, App::Game().Location()->ScrollsAmount);
}

// Empty if the player would lose nothing.
static std::string QuestionAboutLoss() {
  if (App::HasGame() && IsProgressAtStake()) return "uilabel_exitscreen_unsaved";
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  if (hero && IsFightAtStake(*hero)) return "uilabel_exitscreen_infight";
  if (hero && AreScrollsAtStake(*hero)) return AskAboutScrolls("uilabel_exitscreen_withscrolls");
  return "";
}

// Leaving the game

static void AskToQuit(GuiManager& gui, std::string question) {
  gui.ShowPopup<MessageWindow>(Message{.Description = std::move(question),
                                       .ConfirmButtonText = "uilabel_exitscreen_leave",
                                       .CancelButtonText = "uilabel_exitscreen_stay",
                                       .OnConfirm = [] { engine::Application::Quit(); },
                                       .OnCancel = [] {},
                                       .isDangerous = true,
                                       .pausesGame = true,
                                       .name = quitQuestion});
}

void AskToQuit(GuiManager& gui) {
  std::string question = QuestionAboutLoss();
  if (question.empty()) question = App::HasGame() ? "uilabel_exitscreen_question" : "uilabel_exitscreen_withouthero";
  AskToQuit(gui, std::move(question));
}

bool IsAskedToQuit(const GuiManager& gui) {
  const Window* top = gui.Top();
  return top && top->WindowName() == quitQuestion;
}

// The loading screen would hide the question.
static engine::Routine AskAfterLoading(GuiManager& gui, std::string question) {
  while (loading::LoadingQueue::Instance().IsLoading()) co_await engine::NextFrame();
  AskToQuit(gui, std::move(question));
}

void AskBeforeClosing(GuiManager& gui) {
  gui.Listen(engine::Application::OnClose(), [&gui](bool& mayQuit) {
    const std::string question = IsAskedToQuit(gui) ? "" : QuestionAboutLoss();
    mayQuit = question.empty();
    if (!mayQuit) AskAfterLoading(gui, question);
  });
}

// Leaving a run

static void AskToLeave(std::string question, const char* answer, std::function<void()> leave) {
  auto& gui = app::Session<GuiManager>();
  const auto stay = [&gui] { gui.ReportAction(app::actions::StayedInRun); };
  gui.ShowPopup<MessageWindow>(Message{.Description = std::move(question),
                                       .ConfirmButtonText = answer,
                                       .CancelButtonText = "uilabel_exitscreen_stay",
                                       .OnConfirm = std::move(leave),
                                       .OnCancel = stay,
                                       .OnClose = stay,
                                       .isDangerous = true});
}

void ConfirmEndOfRun(const char* question, const char* answer, std::function<void()> endRun) {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  if (hero && AreScrollsAtStake(*hero))
    AskToLeave(AskAboutScrolls(question), answer, std::move(endRun));
  else
    endRun();
}

// The restart reads the last save.
void ConfirmChangeOfHero(std::function<void()> restart) {
  constexpr const char* answer = "uilabel_settings_changehero";
  if (IsProgressAtStake())
    AskToLeave("uilabel_settings_changehero_unsaved", answer, std::move(restart));
  else
    ConfirmEndOfRun("uilabel_settings_changehero_withscrolls", answer, std::move(restart));
}

void LeaveRunForFight(std::function<void()> begin) {
  ConfirmEndOfRun("uilabel_exitscreen_forfight", "uilabel_mazeview_button_fight", std::move(begin));
}

}  // namespace ui
