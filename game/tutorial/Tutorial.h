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

// Teaches a new player his game. It hears what he does, leads him from lesson to lesson, and opens the gates one by
// one. `TutorialCanvas` shows what it has to say.
class Tutorial : private Pupil {
 public:
  inline static const foundation::Preference<bool> IsWanted{"tutorial", true};

  Tutorial(app::Gates& gates, model::Data& data);

  void FollowChoice(ui::GuiManager& choice);  // of the first hero
  void FollowSession(ui::GuiManager& session);
  void GoToBattle();     // from wherever he is between the runs
  bool TryGoToBattle();  // from the hall, for whoever has yet to learn of it

  const Step& Now() const { return course.Now(); }
  void Press();  // what the step points at, after its own action
  engine::Event<> OnStep;

 private:
  int Level() const override;
  bool Is(Fact fact) const override;
  std::string Where() const override;
  std::string Stage() const override;
  void Begin(const Step& step) override;
  void ShowLevelUp() override;

  void Follow(ui::GuiManager& shown);
  void HearOfWindow(std::string_view name, bool opens);
  void Report(bool isExpected, std::string_view event);
  void SetGates();
  const Step* Find(std::string_view name) const;  // none if this version doesn't know it
  void Save(const Step& step);

  app::Gates& gates;
  model::Data& data;
  const std::vector<Step> steps = AllSteps();
  const std::map<app::Gate, Opening> openings = OpeningsOf(steps);
  Course course{steps, "LoadingState", *this};
  engine::Ref<ui::GuiManager> gui;
  std::string_view reported;  // the step that was told last
  bool hasReported = false;   // an error since it began
};

}  // namespace tutorial
