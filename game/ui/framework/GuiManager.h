#pragma once
#include "engine/scene/Routine.h"
#include "game/ui/screens/results/ResultScreen.h"

namespace ui {

class IngameInterface;

// All screens of the running session; the states of the game flow show and hide them.
class GuiManager : public engine::Component {
 public:
  void Init();
  IngameInterface& Ingame() const;
  void OnUpdate() override;
  void ShowExitScreen();  // the game waits for the answer

  void ShowIngame();
  void HideIngame();

  // The end of a fight stays in sight for 3 s before its result covers it.
  void ShowVictoryScreen();
  void ShowDefeatScreen();
  void HideResult();
  void ShowDeath();

 private:
  engine::Routine ShowLater(Result result);
  void Show(const Result& result);

  engine::Ref<IngameInterface> ingame;
  engine::Ref<ResultScreen> resultScreen;
  bool isAsking = false;  // whether to leave
};

}  // namespace ui
