#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Routine.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Manages all screens of a session. The states of the game flow show and hide them. Open windows form a stack. Escape
// leaves the topmost one, or the run if there is none.
class GuiManager : public engine::Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

  // Returns a window by its class. The first call creates it from its template.
  template <class T>
  T& GetWindow();
  // Opens the window above all others. The arguments are passed on to its `Show` function.
  template <class T, class... Args>
  T& ShowPopup(Args&&... args);
  void Open(Window& window);
  void Close(Window& window);
  void CloseAll();
  void CloseAbove(const Window& window);
  Window* Top() const;  // null if nothing is open
  // Whether a lesson has darkened the screen, except for what the player is supposed to press.
  bool IsLessonInCharge() const;
  // Open windows darken the world. This is the share of its light that they let through.
  float WorldLight() const { return worldLight; }

  // Raised whenever a window opens or closes, for whatever reason: its name, and true if it opens.
  engine::Event<std::string_view, bool> onWindow;

  // Raised for actions inside a window. `app::actions` lists their names.
  engine::Event<std::string_view> onAction;
  void ReportAction(std::string_view action) { onAction.RaiseSafely(action); }

  // A toast that fades on its own. The text is a translation key or plain text.
  void Notify(const std::string& text, std::string_view icon = "check");
  void HideToast();  // call this when leaving the screen that the toast belongs to

  // A message with only an OK button. The texts are translation keys or plain text.
  void ShowNotice(std::string text, std::string title = "uilabel_global_oops");

  void ShowScreenFrame();  // header and footer of the screens between runs
  void HideScreenFrame();

  std::function<void()> leaveRun = [] {};  // called for Escape if no window is open
  engine::Event<> onScreenLeft;            // raised by `Screen::Leave`

 private:
  Window& Create(std::string_view name);
  void SortWindows();
  void UpdatePause();  // pauses the run while an open window or a lesson requires it
  void SetPaused(bool value);
  void HandleEscape();
  void HandlePress();

  std::vector<Window*> opened;                // topmost last
  std::vector<const engine::Object*> shaded;  // windows that darken what is behind them; rebuilt every frame
  float worldLight = 1;
  bool isPausing = false;  // whether this has paused the run
};

template <class T>
T& GuiManager::GetWindow() {
  const std::string_view name = engine::TypeName<T>();
  const engine::Object* existing = Owner().Find(name);
  return existing ? existing->Need<T>() : static_cast<T&>(Create(name));
}

template <class T, class... Args>
T& GuiManager::ShowPopup(Args&&... args) {
  T& popup = GetWindow<T>();
  if constexpr (sizeof...(Args) > 0) popup.Show(std::forward<Args>(args)...);
  popup.Open();
  return popup;
}

}  // namespace ui
