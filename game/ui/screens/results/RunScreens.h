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
  void OnUpdate() override;
  RunHud& Hud() const;
  void ShowHud();
  void HideHud();

  // Results. With the first three, the player watches the end of the fight for a few seconds before the result appears.
  void ShowVictoryScreen(const Victory& victory);
  void ShowDefeatScreen(const Defeat& defeat);  // by a boss, or in a special fight such as one in the tower
  engine::Routine ShowEndOfFight(std::function<void()> then);  // calls `then` instead of showing a result
  void ShowDeathScreen();                                      // immediately; the hero died on the way to a boss
  void HideResult();

  bool MustAnnounceLevel() const;  // whether a popup for a new level is about to open

 private:
  GuiManager& Gui() const;
  void AnnounceLevel();

  engine::Ref<RunHud> hud;
  engine::Ref<Window> result;  // null until it is shown
};

}  // namespace ui
