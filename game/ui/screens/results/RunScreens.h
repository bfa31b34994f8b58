#pragma once
#include <functional>

#include "engine/scene/Routine.h"
#include "game/ui/windows/Window.h"

namespace ui {

class RunHud;
struct Defeat;
struct Victory;

// The HUD of a fight, and the screens with its result. Behind them, the player sees the dungeon. Sits on the same
// object as the GuiManager.
class RunScreens : public engine::Component {
 public:
  void Init();
  RunHud& Hud() const;
  void ShowHud();
  void HideHud();

  // Results. With the first three, the player watches the end of the fight for a few seconds before the result appears.
  void ShowVictoryScreen(const Victory& victory);
  void ShowDefeatScreen(const Defeat& defeat);  // by a boss, or in a special fight such as one in the tower
  engine::Routine ShowEndOfFight(std::function<void()> then);  // calls `then` instead of showing a result
  void ShowDeathScreen();                                      // immediately; the hero died on the way to a boss
  void HideResult();

  // Called when the hero reaches a new level. The tutorial replaces it, to delay the popup during a lesson.
  std::function<void()> OnLevelReached = [this] { ShowPopupLevelUp(); };
  void ShowPopupLevelUp();

 private:
  GuiManager& Gui() const;
  void AnnounceLevel();

  engine::Ref<RunHud> hud;
  engine::Ref<Window> result;   // null until it is shown
  bool isLevelDelayed = false;  // the hero has reached a level after their death, and the player doesn't know yet
};

}  // namespace ui
