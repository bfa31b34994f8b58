#pragma once
#include <functional>

#include "engine/scene/Routine.h"
#include "game/ui/windows/Window.h"

namespace ui {

class IngameInterface;
struct Defeat;
struct Victory;

// Everything that covers the dungeon: the HUD of the run, and the result of its fight. Sits on the same object as the
// GuiManager.
class RunScreens : public engine::Component {
 public:
  void Init();
  IngameInterface& Ingame() const;

  void ShowIngame();
  void HideIngame();

  // Keeps the end of a fight visible for 3 s, or longer if a level-up popup is still open. Then hides the HUD and calls
  // `then`.
  engine::Routine ShowEndOfFight(std::function<void()> then);
  void ShowVictoryScreen(const Victory& victory);  // including everything won up to that point
  void ShowDefeatScreen(const Defeat& defeat);
  void ShowDeath();
  void HideResult();

  // Called when the hero reaches a new level. The tutorial replaces it, to delay the popup during a lesson.
  std::function<void()> OnLevelReached = [this] { ShowPopupLevelUp(); };
  void ShowPopupLevelUp();

 private:
  GuiManager& Gui() const;
  void RemoveHud();

  engine::Ref<IngameInterface> ingame;
  engine::Ref<Window> result;
};

}  // namespace ui
