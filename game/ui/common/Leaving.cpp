#include "game/ui/common/Leaving.h"

#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Routine.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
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

// What the player can lose

bool CanGetUpAgain() {
  const bool wasBeatenByBoss = App::FSM().CurrentState() == app::State::DefeatedByBoss;
  return wasBeatenByBoss && !app::Session<run::Run>().heroWasResurrected &&
         app::Session<shop::Advertisements>().resurrection.IsAvailable();
}

// Whether there is a fight that the hero can still win, but not without the player. In the ordinary rooms of a dungeon,
// they fight on alone.
static bool IsFightAtStake() {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  const bool isFighting = hero && App::Game().fight.IsRunning() && !hero->IsInOrdinaryRoom();
  return isFighting || CanGetUpAgain();
}

// Whether the latest progress is only in memory. Tries to save first, because the disk may have been full only at the
// last attempt, or only since then.
static bool IsProgressAtStake() {
  if (!App::HasGame()) return false;
  App::SavedGame().ForceSave();
  return App::SavedGame().HasUnsavedProgress();
}

// What the player would lose by quitting the game now, one sentence for each thing.
static std::vector<std::string> LossesByQuitting() {
  std::vector<std::string> losses;
  if (IsProgressAtStake()) losses.push_back(Translate("uilabel_exitscreen_progress"));
  if (IsFightAtStake()) losses.push_back(Translate("uilabel_exitscreen_fight"));
  return losses;
}

static std::string AddSentences(std::string question, const std::vector<std::string>& sentences) {
  for (const std::string& sentence : sentences) question += " " + sentence;
  return question;
}

// Leaving the game

static constexpr std::string_view quitQuestion = "ExitScreen";  // the name of its window

void AskToQuit(GuiManager& gui) {
  std::vector<std::string> sentences = LossesByQuitting();
  if (sentences.empty() && App::HasGame()) sentences.push_back(Translate("uilabel_exitscreen_nothing"));
  gui.ShowPopup<MessageWindow>(Message{.description = AddSentences(Translate("uilabel_exitscreen_question"), sentences),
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
    mayQuit = IsAskedToQuit(gui) || LossesByQuitting().empty();
    if (!mayQuit) AskAfterLoading(gui);
  });
}

// Leaving a fight

static void AskToGiveUp(std::string question, const char* answer, std::function<void()> leave) {
  app::Session<GuiManager>().ShowPopup<MessageWindow>(Message{.description = std::move(question),
                                                              .confirmButtonText = answer,
                                                              .cancelButtonText = "uilabel_exitscreen_stay",
                                                              .onConfirm = std::move(leave),
                                                              .onCancel = [] {},
                                                              .isDangerous = true});
}

void GiveUpFight(std::function<void()> leave) {
  if (!CanGetUpAgain()) return leave();
  AskToGiveUp("uilabel_defeatview_giveup_question", "uilabel_defeatview_button_giveup", std::move(leave));
}

// The game restarts with the other hero, so the player loses the same as by quitting.
void ConfirmChangeOfHero(std::function<void()> restart) {
  const std::vector<std::string> losses = LossesByQuitting();
  if (losses.empty()) return restart();
  AskToGiveUp(AddSentences(Translate("uilabel_settings_changehero_question"), losses), "uilabel_settings_changehero",
              std::move(restart));
}

}  // namespace ui
