#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/foundation/Preference.h"
#include "game/tutorial/Course.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/SetGates.h"

namespace model {
class SavedGame;
}
namespace ui {
class GuiManager;
}

namespace tutorial {

// Teaches new players the game, step by step. Connects the game with `Course`, which knows the order of the steps. For
// example, when the player opens the shop:
//
// 1. This class notices that a window has opened, and passes that on to the course.
// 2. The course finds the step that follows, and calls `BeginStep`.
// 3. `BeginStep` does everything that the step needs. In the end, it raises `onStep`.
// 4. `TutorialCanvas` displays the step.
//
// Games that start in a fight (see `StartOptions`) have no tutorial, and players can switch it off. Then this class
// does nothing.
class Tutorial : private TutorialContext {
 public:
  inline static const foundation::Preference<bool> isEnabled{"tutorial", true};

  Tutorial(app::Gates& gates, model::SavedGame& savedGame);

  // The tutorial begins when new players create their first hero, and goes on in the session that follows.
  void AttachToCharacterSelection(ui::GuiManager& manager);
  void AttachToSession(ui::GuiManager& manager);

  const Step& CurrentStep() const { return course.CurrentStep(); }
  void OnControlPressed();  // the step's control was pressed; call this after its own action
  engine::Event<> onStep;
  std::string CurrentScreen() const override;

 private:
  // What happens in the game
  void Attach(ui::GuiManager& manager);

  // What the course needs
  int SeenLevel() const override;
  bool Check(Condition condition) const override { return IsTrue(condition); }
  void BeginStep(const Step& step) override;

  void ReportBeginning(const Step& step);

  app::Gates& gates;
  model::SavedGame& savedGame;
  const std::vector<Step> steps = AllSteps();
  Course course{steps, *this};
  engine::Ref<ui::GuiManager> gui;  // null until attached
  std::string_view previousStep;    // for analytics
};

}  // namespace tutorial
