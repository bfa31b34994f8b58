#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/foundation/Preference.h"
#include "game/tutorial/Course.h"

namespace model {
class Data;
}
namespace ui {
class GuiManager;
}

namespace tutorial {

// Teaches new players the game: watches what they do, leads them from lesson to lesson and opens the gates one by one.
// `TutorialCanvas` displays it.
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
  void Begin(const Step& step) override;
  void ShowLevelUp() override;

  void Attach(ui::GuiManager& manager);
  void ReachLevel();
  void HandleWindow(std::string_view name, bool opens);
  void Report(bool isExpected, std::string_view event);
  void SetGates();
  const Step* Find(std::string_view name) const;  // null if this version doesn't know it
  void Save(const Step& step);

  app::Gates& gates;
  model::Data& data;
  const std::vector<Step> steps = AllSteps();
  const std::map<app::Gate, GateRange> gateRanges = GateRanges(steps);
  Course course{steps, "LoadingState", *this};
  engine::Ref<ui::GuiManager> gui;
  std::string_view previousStep;  // for analytics
  bool hasReported = false;       // whether this step has already reported an unexpected event
};

}  // namespace tutorial
