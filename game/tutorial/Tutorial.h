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

// Teaches new players the game, step by step:
// 1. This class notices which windows open and close, and what players do in them.
// 2. `Course` decides which step comes next.
// 3. When a step begins, this class opens its gates, hands out its gift and saves the progress. `TutorialCanvas`
//    displays the step.
//
// Gates lock whatever the lessons have yet to introduce.
//
// Games that start in a fight (see `StartOptions`) have no tutorial, and players can switch it off. Then this class
// isn't attached to any window, and all gates stay open.
class Tutorial : private TutorialContext {
 public:
  inline static const foundation::Preference<bool> IsEnabled{"tutorial", true};

  Tutorial(app::Gates& gates, model::Data& data);

  void AttachToCharacterSelection(ui::GuiManager& manager);  // before there is a hero
  void AttachToSession(ui::GuiManager& manager);
  void GoToBattle();     // from any screen outside a run
  bool TryGoToBattle();  // only if the hall isn't unlocked yet; returns whether it did

  const Step& CurrentStep() const { return course.CurrentStep(); }
  void OnControlPressed();  // the step's control was pressed; call this after its own action
  engine::Event<> OnStep;

 private:
  int Level() const override;
  bool Check(Condition condition) const override;
  std::string CurrentScreen() const override;
  std::string SavedStep() const override;
  void OpenGatesAndGive(const Step& step) override;
  void SaveAndShow(const Step& step) override;
  void ShowLevelUp() override;

  bool Attach(ui::GuiManager& manager);  // returns false if this game has no tutorial
  void HandleWindowOpened(std::string_view name);
  void HandleWindowClosed(std::string_view name);
  void HandleAction(std::string_view action);
  void ReachLevel();
  void ReportUnexpected(std::string_view event);

  void ReportBeginning(const Step& step);
  void OpenGates();
  bool ShouldBeOpen(app::Gate gate, const GateRange& range) const;
  const Step* Find(std::string_view name) const;  // null if this version doesn't know it
  int IdOf(std::string_view name) const;          // 0 if this version doesn't know it
  void Save(const Step& step);

  app::Gates& gates;
  model::Data& data;
  const std::vector<Step> steps = AllSteps();
  const std::map<app::Gate, GateRange> gateRanges = GateRanges(steps);
  Course course{steps, "LoadingState", *this};
  engine::Ref<ui::GuiManager> gui;     // null until attached
  std::string_view previousStep;       // for analytics
  bool hasReportedUnexpected = false;  // at most one event for each step
};

}  // namespace tutorial
