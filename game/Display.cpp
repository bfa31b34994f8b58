#include "game/Display.h"

#include <cstdlib>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/input/WindowEvents.h"
#include "engine/render/components/PreviewStage.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/UiAtlas.h"
#include "game/app/Session.h"
#include "game/foundation/Preference.h"
#include "game/ui/windows/GuiManager.h"

namespace {

const foundation::Preference<bool> fillsScreen{"full_screen"};

}  // namespace

void Display::ChooseDriver(bool offscreen) {
  if (offscreen) setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("MESA_DEBUG", "silent", false);  // otherwise the driver comments on every setting
}

Display::Display(bool offscreen, const std::optional<engine::RenderQuality>& quality)
    : window("The Buried King", engine::Screen::Size()),
      quality(quality.value_or(window.UsesSoftwareRendering() ? engine::processorQuality : engine::RenderQuality())) {
  window.SetMinimumSize({960, 540});
  const auto icon = engine::BuiltContentFolder() / "rendered_icons/64/dwarf_helmet_1a.png";
  window.SetIcon(engine::Image::ReadPng(engine::ContentFile(icon)));
  if (!offscreen) window.ShrinkToScreen();
  if (!offscreen && fillsScreen.Get()) window.SetFullscreen(true);
  engine::Screen::Resize(window.Pixels());
  engine::UiAtlas::Shared().StartNewAtlas();
  window.SetVSync(true);
  WarmUp();
}

// First draws are slow, because the driver compiles its shaders. When the window opens, there is time for this:
// AppLoaderLoader waits a moment before it opens the loading screen. Drawing one of each effect, and a model that fades
// out, keeps the first blow of the first fight from freezing the game.
void Display::WarmUp() {
  FitTarget();
  next.world.sprites.emplace_back();
  next.world.marks.emplace_back();
  next.world.AddTrail(std::vector<engine::TrailPoint>(2));
  const engine::Model triangle(engine::Mesh{.vertices = std::vector<engine::Vertex>(3, {.normal = engine::up})});
  const auto inView = engine::Matrix::FromTransform({0, 0, 5}, {});
  next.world.Add(triangle, inView);
  next.world.Add(triangle, inView, {.transparency = 0.5f});
  renderer.Draw(next.world, *target);
  if (quality != engine::RenderQuality()) {  // previews of heroes and bosses always have the best quality
    engine::RenderTarget preview(1, 1);
    renderer.Draw(next.world, preview);
  }
  next.interface.Start(engine::Screen::Size());
  next.interface.Draw(engine::UiAtlas::Shared().Icon(0, 32), {0, 0, 32, 32}, engine::colours::clear);
  renderer.Draw(next.interface, *target);
  std::swap(next, drawn);
}

void Display::SetLoading(bool value) {
  if (isLoading == value) return;
  isLoading = value;
  window.SetVSync(!isLoading);
}

bool Display::ReadEvents() {
  const bool hasEvents = engine::ReadWindowEvents(window);
  if (hasEvents) fillsScreen.Set(window.IsFullscreen());
  engine::Screen::Resize(window.Pixels());
  return hasEvents;
}

bool Display::FitTarget() {
  const engine::Vector2 pixels = engine::Screen::Size();
  const int width = static_cast<int>(pixels.x), height = static_cast<int>(pixels.y);
  if (target && target->Width() == width && target->Height() == height) return false;
  target = std::make_unique<engine::RenderTarget>(width, height, quality, engine::RenderTarget::Kind::Window);
  return true;
}

bool Display::Draw(engine::Interface& interface, float progress, bool mustRedraw) {
  const bool isNewTarget = FitTarget();
  const bool hasPreviews = Gather(interface, progress);
  const bool isSameWorld = !isNewTarget && IsSameWorld();
  const bool hasChanged = !isSameWorld || !next.interface.ShowsSame(drawn.interface) || hasPreviews;
  if (!hasChanged && !mustRedraw) return false;

  // The world covers the whole target. But while the player resizes the window, it may already be larger than that.
  renderer.Clear(*target, engine::colours::black);
  if (next.hasWorld && isSameWorld)
    renderer.DrawAgain(drawn.world, *target);
  else if (next.hasWorld)
    renderer.Draw(next.world, *target);
  renderer.Draw(next.interface, *target);
  window.Present();

  std::swap(next.interface, drawn.interface);
  if (!isSameWorld) {
    std::swap(next.world, drawn.world);
    drawn.hasWorld = next.hasWorld;
  }
  return hasChanged;
}

bool Display::Gather(engine::Interface& interface, float progress) {
  next.hasWorld = !isLoading && view.Build(next.world, progress);
  interface.UpdateLayouts();  // the window may be new, or resized while the game is paused
  const bool hasPreviews = engine::PreviewStage::DrawAll(renderer, progress);
  next.interface.Start(engine::Screen::Size());
  interface.Paint(next.interface, progress);
  return hasPreviews;
}

bool Display::IsSameWorld() const {
  if (!next.hasWorld || !drawn.hasWorld) return next.hasWorld == drawn.hasWorld;
  if (next.world == drawn.world) return true;

  constexpr float barelyVisible = 0.25f;  // windows let 22 % of the light through once they have faded in
  const auto* gui = app::FindInSession<ui::GuiManager>();
  const bool isDark = gui && gui->WorldLight() < barelyVisible;
  return isDark && !quality.movesBehindWindows && next.world.camera == drawn.world.camera;
}

void Display::Clear() {
  renderer.Clear(*target, engine::colours::black);
  window.Present();
}

void Display::Save(engine::Interface& interface, const std::filesystem::path& file, int scale) {
  const engine::Vector2 shown = engine::Screen::Size(), pixels = shown * static_cast<float>(scale);
  engine::RenderTarget image(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
  engine::Screen::Resize(pixels);
  Gather(interface, 1);
  engine::Screen::Resize(shown);
  renderer.Clear(image, engine::colours::black);
  if (next.hasWorld) renderer.Draw(next.world, image);
  renderer.Draw(next.interface, image);
  image.Read().WritePng(file);
}
