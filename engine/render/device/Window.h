#pragma once
#include <string>

#include "engine/core/Vector.h"
#include "engine/render/device/Image.h"

struct SDL_Window;

namespace engine {

// The game's window and its OpenGL context. With SDL_VIDEODRIVER=offscreen it is invisible but otherwise works the
// same. If there is no display, the constructor throws an error that says so in one line.
class Window {
 public:
  explicit Window(const std::string& title, Vector2 size = {1280, 720});
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  Vector2 Pixels() const;             // changes when the player resizes the window
  void SetIcon(const Image& icon);    // shown by the desktop, such as in the taskbar
  void ShrinkToScreen();              // shrinks the window if it is larger than the free area of the screen
  void SetMinimumSize(Vector2 size);  // lower limit when the player resizes the window; ShrinkToScreen may reduce it
  bool IsFullscreen() const;
  void SetFullscreen(bool value);
  void BringToFront();  // also if it is minimised
  void Present();       // presents what was drawn since the last call; waits for vertical sync if SetVSync is on
  void SetVSync(bool wait);
  bool UsesSoftwareRendering() const;  // the machine has no graphics card, or no driver for it
  SDL_Window* Handle() const { return window; }

 private:
  void ReturnToScreen();  // moves the window if it isn't completely visible

  SDL_Window* window = nullptr;
  void* context = nullptr;
  bool wasMaximized = false;  // before it became full screen
};

}  // namespace engine
