#include "engine/input/WindowEvents.h"

#include <SDL.h>

#include "engine/input/Application.h"
#include "engine/input/Input.h"

namespace engine {

namespace {

// The desktop measures in points from the top left. On a high-resolution screen, a point is several pixels. Returns the
// middle of the point, because the upper edge of the topmost points is just outside the screen.
Vector2 InPixels(const Window& window, int x, int y) {
  int width = 0, height = 0;
  SDL_GetWindowSize(window.Handle(), &width, &height);
  const Vector2 pixels = window.Pixels();
  return {(static_cast<float>(x) + 0.5f) * pixels.x / static_cast<float>(width),
          pixels.y - (static_cast<float>(y) + 0.5f) * pixels.y / static_cast<float>(height)};
}

// The player may have closed the window from the taskbar. If the game asks a question first, they have to see it.
void HandleClose(Window& window) {
  Application::Close();
  if (!Application::IsQuitting()) window.BringToFront();
}

// SDL doesn't report if the mouse button is released while another window has the focus.
void HandleFocus(Uint8 event) {
  if (event == SDL_WINDOWEVENT_FOCUS_LOST) Input::AddPress(false);
  if (event == SDL_WINDOWEVENT_FOCUS_LOST || event == SDL_WINDOWEVENT_MINIMIZED) Application::Pause(true);
  if (event == SDL_WINDOWEVENT_FOCUS_GAINED) Application::Pause(false);
}

void HandleMouseButton(const Window& window, const SDL_MouseButtonEvent& button) {
  if (button.button != SDL_BUTTON_LEFT) return;
  Input::AddPointer(InPixels(window, button.x, button.y));
  Input::AddPress(button.type == SDL_MOUSEBUTTONDOWN);
}

// Letters follow the player's keyboard layout. All other keys go by their position, because digits need Shift on a
// French keyboard. So do the letters of layouts such as the Russian one, which has no Q.
int CodeOf(const SDL_Keysym& key) {
  if (key.sym >= SDLK_a && key.sym <= SDLK_z) return SDL_SCANCODE_A + key.sym - SDLK_a;
  return key.scancode;
}

void HandleKey(Window& window, const SDL_KeyboardEvent& key) {
  const int code = CodeOf(key.keysym);
  const bool isControlHeld = key.keysym.mod & KMOD_CTRL;
  if (key.type == SDL_KEYDOWN && code == SDL_SCANCODE_BACKSPACE) Input::AddTyped({Input::backspace});
  if (key.type == SDL_KEYDOWN && code == SDL_SCANCODE_A && isControlHeld) Input::AddTyped({Input::selectAll});
  if (key.repeat) return;
  if (code == SDL_SCANCODE_RETURN && key.type == SDL_KEYDOWN && (key.keysym.mod & KMOD_ALT))
    return window.SetFullscreen(!window.IsFullscreen());
  // Key uses the same numbers as these scancodes. Input only tracks the first 128.
  if (code < 128) Input::AddKey(static_cast<Key>(code), key.type == SDL_KEYDOWN);
}

// The game also pauses if players do nothing for a long time. Then they return without changing windows, and press
// anything to go on. That press has no other effect. A held key doesn't count, because something may lie on it.
bool EndsPause(const SDL_Event& event) {
  const bool isNewKey = event.type == SDL_KEYDOWN && !event.key.repeat;
  const bool isPress = isNewKey || event.type == SDL_MOUSEBUTTONDOWN;
  return isPress && Application::IsPaused();
}

}  // namespace

bool ReadWindowEvents(Window& window) {
  bool hadWindowEvent = false;
  for (SDL_Event event; SDL_PollEvent(&event);) {
    if (EndsPause(event)) {
      Application::Pause(false);
      Input::AddSignOfLife();  // or the game would pause again, because nobody seems to be there
      continue;
    }
    switch (event.type) {
      case SDL_QUIT:  // a signal, for example because the computer shuts down
        Application::Quit();
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_CLOSE) HandleClose(window);
        HandleFocus(event.window.event);
        hadWindowEvent = true;
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        HandleKey(window, event.key);
        break;
      case SDL_TEXTINPUT:
        Input::AddTyped(event.text.text);
        break;
      case SDL_MOUSEMOTION:
        Input::AddPointer(InPixels(window, event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        HandleMouseButton(window, event.button);
        break;
      case SDL_MOUSEWHEEL:
        Input::AddWheel(event.wheel.preciseY);
        break;
      default:
        break;
    }
  }
  return hadWindowEvent;
}

}  // namespace engine
