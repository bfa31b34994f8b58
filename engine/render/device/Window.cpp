#include "engine/render/device/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <cstddef>
#include <cstring>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "engine/render/device/GpuHandle.h"

namespace engine {

namespace {

[[noreturn]] void Fail(const char* message) {
  const std::string reason = SDL_GetError();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  throw std::runtime_error(fmt::format("{}: {}", message, reason));
}

// By default, SDL falls back to an invisible window if there is no display. That must be an error instead.
void ChooseDisplay() {
  if (!getenv("SDL_VIDEODRIVER")) SDL_SetHint(SDL_HINT_VIDEODRIVER, getenv("WAYLAND_DISPLAY") ? "x11,wayland" : "x11");
}

// The parts of all screens that aren't covered by panels. SDL also lists unplugged screens and doesn't notice new
// resolutions, but this area is always up to date.
std::vector<SDL_Rect> UsableAreas() {
  std::vector<SDL_Rect> areas;
  for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
    SDL_Rect area;
    if (SDL_GetDisplayUsableBounds(i, &area) == 0 && !SDL_RectEmpty(&area)) areas.push_back(area);
  }
  return areas;
}

}  // namespace

Window::Window(const std::string& title, Vector2 size) {
  ChooseDisplay();
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // because the game may ask the player first
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("No display found");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the world has its own depth buffer; without one, Mesa draws faster
  window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                       static_cast<int>(size.y), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window) Fail("Can't open the window");
  context = SDL_GL_CreateContext(window);
  if (!context) {
    SDL_DestroyWindow(window);
    Fail("The graphics driver doesn't support OpenGL 3.3");
  }
}

Window::~Window() {
  GpuHandle::InvalidateAll();
  SDL_GL_DeleteContext(context);
  SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Vector2 Window::Pixels() const {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window, &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}

void Window::SetIcon(const Image& icon) {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, icon.width, icon.height, 32, SDL_PIXELFORMAT_RGBA32);
  if (!surface) return;
  for (int y = 0; y < icon.height; ++y) {  // SDL starts with the top row
    auto* row = static_cast<std::byte*>(surface->pixels) + y * surface->pitch;
    std::memcpy(row, &icon.pixels[static_cast<size_t>(icon.height - 1 - y) * icon.width],
                icon.width * sizeof(uint32_t));
  }
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

void Window::ShrinkToScreen() {
  SDL_Rect usable;
  if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &usable) != 0) return;
  SDL_PumpEvents();  // a new window has no borders until its first events have arrived
  int top = 0, left = 0, bottom = 0, right = 0, width = 0, height = 0;
  SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  SDL_GetWindowSize(window, &width, &height);
  const int maxWidth = usable.w - left - right, maxHeight = usable.h - top - bottom;
  if (width <= maxWidth && height <= maxHeight) return;
  width = std::min(width, maxWidth);
  height = std::min(height, maxHeight);
  int minWidth = 0, minHeight = 0;
  SDL_GetWindowMinimumSize(window, &minWidth, &minHeight);
  SDL_SetWindowMinimumSize(window, std::min(minWidth, width), std::min(minHeight, height));
  SDL_SetWindowSize(window, width, height);
  SDL_SetWindowPosition(window, usable.x + left + (maxWidth - width) / 2, usable.y + top + (maxHeight - height) / 2);
}

void Window::SetMinimumSize(Vector2 size) {
  SDL_SetWindowMinimumSize(window, static_cast<int>(size.x), static_cast<int>(size.y));
}

bool Window::IsFullscreen() const {
  return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
}

void Window::SetFullscreen(bool value) {
  if (value) wasMaximized = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
  SDL_SetWindowFullscreen(window, value ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  if (value) return;
  ReturnToScreen();
  if (wasMaximized) SDL_MaximizeWindow(window);  // some desktops restore its normal size
}

void Window::BringToFront() {
  const bool isMinimised = SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED;
  if (isMinimised) SDL_RestoreWindow(window);  // only then, because this would also make a maximised window smaller
  SDL_RaiseWindow(window);
}

// Screens may have been unplugged or reduced in size while the window filled one.
void Window::ReturnToScreen() {
  SDL_Rect area;
  SDL_GetWindowPosition(window, &area.x, &area.y);
  SDL_GetWindowSize(window, &area.w, &area.h);
  const auto visiblePixels = [&area](const SDL_Rect& screen) {
    SDL_Rect visible;
    return SDL_IntersectRect(&area, &screen, &visible) ? visible.w * visible.h : 0;
  };
  const std::vector<SDL_Rect> screens = UsableAreas();
  const auto screen = std::ranges::max_element(screens, {}, visiblePixels);
  if (screen == screens.end() || visiblePixels(*screen) == area.w * area.h) return;
  SDL_SetWindowPosition(window, screen->x + (screen->w - area.w) / 2, screen->y + (screen->h - area.h) / 2);
  ShrinkToScreen();
}

void Window::Present() {
  SDL_GL_SwapWindow(window);
}

void Window::SetVSync(bool wait) {
  SDL_GL_SetSwapInterval(wait ? 1 : 0);
}

bool Window::UsesSoftwareRendering() const {
  const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return driver.starts_with("llvmpipe") || driver.starts_with("softpipe");
}

}  // namespace engine
