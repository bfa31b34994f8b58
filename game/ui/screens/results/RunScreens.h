#pragma once
#include <functional>

#include "engine/scene/Routine.h"
#include "game/ui/windows/Window.h"

namespace ui {

class IngameInterface;
struct Defeat;
struct Victory;

// What lies over the dungeon: the display of the run, and how its fight has ended. It stands beside the GuiManager.
class RunScreens : public engine::Component {
 public:
  void Init();
  IngameInterface& Ingame() const;

  void ShowIngame();
  void HideIngame();

  // The end of a fight stays in sight for 3 s before its result covers it, and until its new level has been read.
  engine::Routine ShowEndOfFight(std::function<void()> then);
  void ShowVictoryScreen(const Victory& victory);  // with all that was won until then
  void ShowDefeatScreen(const Defeat& defeat);
  void ShowDeath();
  void HideResult();

  // What happens when the hero reaches a level. A lesson puts off the news of it.
  std::function<void()> OnLevelReached = [this] { ShowPopupLevelUp(); };
  void ShowPopupLevelUp();

 private:
  GuiManager& Gui() const;

  engine::Ref<IngameInterface> ingame;
  engine::Ref<Window> result;
};

}  // namespace ui
