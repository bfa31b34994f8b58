#include "game/Display.h"

#include <cstdlib>

#include "engine/input/WindowEvents.h"
#include "engine/render/Booth.h"
#include "engine/render/Screen.h"

namespace {

engine::Window OpenWindow(bool offscreen) {
  if (offscreen) setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("mesa_glthread", "true", false);  // drawn by the processor, a picture must not hold up the game
  setenv("MESA_DEBUG", "silent", false);   // the driver remarks on each setting
  return engine::Window("The Buried King");
}

}  // namespace

Display::Display(bool offscreen) : window(OpenWindow(offscreen)) {
  window.WaitForScreen(true);
}

void Display::SetLoading(bool value) {
  if (isLoading == value) return;
  isLoading = value;
  window.WaitForScreen(!isLoading);
}

void Display::ReadEvents() {
  engine::ReadWindowEvents(window);
}

void Display::Draw(engine::Interface& interface) {
  const engine::Vector2 pixels = window.Pixels();
  const int width = static_cast<int>(pixels.x), height = static_cast<int>(pixels.y);
  if (!target || target->Width() != width || target->Height() != height) {
    target = std::make_unique<engine::Target>(width, height);
    engine::Screen::Resize(pixels);
  }
  if (!isLoading && engine::ShowScenes(scenes))
    renderer.Draw(scenes, *target);
  else
    renderer.Clear(*target, engine::colours::black);
  engine::Booth::DrawAll(renderer);
  painter.Start(pixels);
  interface.Paint(painter);
  renderer.Draw(painter, *target);
}

void Display::Show() {
  const engine::Vector2 pixels = window.Pixels();
  renderer.Show(*target, static_cast<int>(pixels.x), static_cast<int>(pixels.y));
  window.Show();
}

void Display::Clear() {
  renderer.Clear(*target, engine::colours::black);
  Show();
}

void Display::Save(const std::filesystem::path& file) const {
  target->Read().WritePng(file);
}
