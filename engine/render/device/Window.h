#pragma once
#include <string>

#include "engine/core/Vector.h"

struct SDL_Window;

namespace engine {

// The game's window with its graphics context. With SDL_VIDEODRIVER=offscreen nothing appears, all else is the same.
// Without a display the error says so in one line.
class Window {
 public:
  explicit Window(const std::string& title, Vector2 size = {1280, 720});
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  Vector2 Pixels() const;          // changes when the player resizes it
  void FitScreen();                // no larger than what that has free
  void SetSmallest(Vector2 size);  // the player makes it no smaller
  bool FillsScreen() const;
  void FillScreen(bool value);
  void Show();  // what was drawn since the last time; waits for the screen if that is on
  void WaitForScreen(bool wait);
  bool IsDrawnByProcessor() const;  // the machine has no graphics card, or no driver for it
  SDL_Window* Handle() const { return window; }

 private:
  SDL_Window* window = nullptr;
  void* context = nullptr;
};

}  // namespace engine
