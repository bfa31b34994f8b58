#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/foundation/Preference.h"
#include "game/tutorial/Course.h"
#include "game/tutorial/GateRange.h"
#include "game/tutorial/Lessons.h"

namespace model {
class Data;
}
namespace ui {
class GuiManager;
}

namespace tutorial {

// Teaches new players the game, step by step. It connects the game with `Course`, which knows the order of the steps.
// For example, when the player opens the shop:
//
// 1. This class notices that a window has opened, and passes that on to the course.
// 2. The course looks for the next step. That may depend on the player, so it asks `Check`.
// 3. The next step begins. The course calls `Prepare` and `SaveAndShow`.
// 4. `OnStep` is raised, and `TutorialCanvas` displays the step.
//
// Gates lock whatever the lessons have yet to introduce. `Prepare` opens those that the step needs.
//
// Games that start in a fight (see `StartOptions`) have no tutorial, and players can switch it off. Then this class
// isn't attached to any window, and never closes a gate.
class Tutorial : private TutorialContext {
 public:
  inline static const foundation::Preference<bool> IsEnabled{"tutorial", true};

  Tutorial(app::Gates& gates, model::Data& data);

  // The tutorial begins when new players create their first hero, and goes on in the session that follows.
  void AttachToCharacterSelection(ui::GuiManager& manager);  // does nothing if the player already has a hero
  void AttachToSession(ui::GuiManager& manager);
  void GoToBattle();     // from any screen outside a run
  bool TryGoToBattle();  // only if the hall isn't unlocked yet; returns whether it did

  const Step& CurrentStep() const { return course.CurrentStep(); }
  void OnControlPressed();  // the step's control was pressed; call this after its own action
  engine::Event<> OnStep;

 private:
  bool Attach(ui::GuiManager& manager);  // returns false if this game has no tutorial
  void HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);
  void HandleAction(std::string_view action);
  void ReachLevel();
  void ReportIfUnexpected(std::string_view event);

  int Level() const override;
  bool Check(Condition condition) const override;
  std::string CurrentScreen() const override;
  StepId SavedStep() const override;

  void Prepare(const Step& step) override;
  void SaveAndShow(const Step& step) override;
  void ShowLevelUp() override;
  void ReportBeginning(const Step& step);
  void OpenGates();

  app::Gates& gates;
  model::Data& data;
  const std::vector<Step> steps = AllSteps();
  const std::map<app::Gate, GateRange> gateRanges = GateRanges(steps);
  Course course{steps, *this};
  engine::Ref<ui::GuiManager> gui;     // null until attached
  std::string_view previousStep;       // for analytics
  bool hasReportedUnexpected = false;  // at most one event for each step
};

}  // namespace tutorial
