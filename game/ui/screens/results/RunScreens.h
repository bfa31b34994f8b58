#pragma once
#include <functional>

#include "engine/scene/Routine.h"
#include "game/ui/windows/Window.h"

namespace ui {

class IngameInterface;
struct Defeat;
struct Victory;

// The screens of a run: the HUD during the fight, and its result. They cover the dungeon, which stays visible. Sits on
// the same object as the GuiManager.
class RunScreens : public engine::Component {
 public:
  void Init();
  IngameInterface& Ingame() const;  // the HUD
  void ShowIngame();
  void HideIngame();

  // The hero has won, or lost against a boss or in a special fight. These show the result after `ShowEndOfFight`.
  void ShowVictoryScreen(const Victory& victory);
  void ShowDefeatScreen(const Defeat& defeat);
  // Lets the player watch the end of the fight for 3 s, or longer if a level-up popup is still open. Then calls `then`.
  engine::Routine ShowEndOfFight(std::function<void()> then);

  void ShowDeath();  // the hero was killed on the way to a boss, and the dungeon starts over
  void HideResult();

  // Called when the hero reaches a new level. The tutorial replaces it, to delay the popup during a lesson.
  std::function<void()> OnLevelReached = [this] { ShowPopupLevelUp(); };
  void ShowPopupLevelUp();

 private:
  GuiManager& Gui() const;
  void RemoveHud();

  engine::Ref<IngameInterface> ingame;
  engine::Ref<Window> result;  // null until it is shown
};

}  // namespace ui
