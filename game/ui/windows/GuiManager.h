#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Routine.h"
#include "game/ui/windows/Window.h"

namespace ui {

enum class TextNotificationType;

// All screens of the running session; the states of the game flow show and hide them. Windows lie on a stack, and the
// back key leaves the last one opened.
class GuiManager : public engine::Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

  // A window by its class, made from its template when it is first asked for.
  template <class T>
  T& Screen();
  // Opens it above all others, with what `Show` of its class takes.
  template <class T, class... Subject>
  T& ShowPopup(Subject&&... subject);
  void Open(Window& window);
  void Close(Window& window);
  void CloseAll();
  void CloseAbove(const Window& window);
  Window* Top() const;  // none if nothing is open

  // For each window that opens or closes, whichever way: its name, and whether it opens.
  engine::Event<std::string_view, bool> OnWindow;

  // What was done in a window, by a name of its own.
  engine::Event<std::string_view> OnTold;
  void Tell(std::string_view what) { OnTold.RaiseEach(what); }

  // A line that goes by itself.
  void Notify(std::string_view text, std::string_view icon = "check");
  void Notify(TextNotificationType type);
  void HideNotification();  // it belongs to the screen that is left

  // Says something that the player can only agree to. The texts are terms, or as they are shown.
  void ShowNotice(std::string text, std::string title = "uilabel_global_oops");

  void ShowExitScreen();  // asks whether to leave
  // Does what ends the run. Who would lose his scrolls with it is asked first; a lesson that wants it has decided.
  void EndRun(const char* question, const char* answer, std::function<void()> end);
  void LeaveRunForFight(std::function<void()> begin);

  void ShowPlayerInterface();  // header and footer of the screens between the runs
  void HidePlayerInterface();

  // What the back key does while no window is open; false where it has nothing to do.
  std::function<bool()> LeaveRun;
  engine::Event<> OnScreenLeft;  // for the place between the runs

 private:
  struct Opened {
    engine::Ref<Window> window;
    std::string name;
  };

  Window& Make(std::string_view name);
  void Forget(size_t place);
  void ForgetLost();
  void HoldGame();  // if one of them wants it
  void GoBack();

  std::vector<Opened> opened;                 // the topmost last
  std::vector<const engine::Object*> shaded;  // the windows that darken what is behind them; new in each frame
  bool isHolding = false;                     // the game
};

template <class T>
T& GuiManager::Screen() {
  const std::string_view name = engine::TypeName<T>();
  const engine::Object* known = Owner().Find(name);
  return known ? known->Need<T>() : static_cast<T&>(Make(name));
}

template <class T, class... Subject>
T& GuiManager::ShowPopup(Subject&&... subject) {
  T& popup = Screen<T>();
  if constexpr (sizeof...(Subject) > 0) popup.Show(std::forward<Subject>(subject)...);
  popup.Open();
  return popup;
}

}  // namespace ui
