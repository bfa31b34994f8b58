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
class Tutorial : private Pupil {
 public:
  inline static const foundation::Preference<bool> IsWanted{"tutorial", true};

  Tutorial(app::Gates& gates, model::Data& data);

  void FollowChoice(ui::GuiManager& choice);  // character selection, before there is a hero
  void FollowSession(ui::GuiManager& session);
  void GoToBattle();     // from any screen outside a run
  bool TryGoToBattle();  // only if the hall isn't unlocked yet; returns whether it did

  const Step& Now() const { return course.Now(); }
  void Press();  // the step's control was pressed; call this after its own action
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
  const Step* Find(std::string_view name) const;  // null if this version doesn't know it
  void Save(const Step& step);

  app::Gates& gates;
  model::Data& data;
  const std::vector<Step> steps = AllSteps();
  const std::map<app::Gate, Opening> openings = OpeningsOf(steps);
  Course course{steps, "LoadingState", *this};
  engine::Ref<ui::GuiManager> gui;
  std::string_view reported;  // last step sent to analytics
  bool hasReported = false;   // whether this step has already reported an unexpected event
};

}  // namespace tutorial
