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

// The first time that an effect is drawn, the driver compiles its shader, and the game would freeze for a moment: for
// example, at the first blow of the first fight. So this draws one of each kind, and a model that fades out, as soon as
// the window opens. The loading screen only opens a moment later, so nobody has to wait.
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
  std::swap(next, shown);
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
  const bool hasNewSize = FitTarget();
  FillNext(interface, progress);
  const bool keepsWorld = !hasNewSize && CanKeepWorld();
  // The interface doesn't know whether its previews have moved, so they are always drawn.
  const bool keepsInterface = !next.hasPreviews && next.interface.ShowsSame(shown.interface);
  const bool hasChanged = !keepsWorld || !keepsInterface;
  if (!hasChanged && !mustRedraw) return false;

  // While the player resizes the window, it may already be larger than the target. The rest of it is black.
  renderer.Clear(*target, engine::colours::black);
  if (!keepsWorld) {
    std::swap(shown.world, next.world);
    shown.hasWorld = next.hasWorld;
    if (shown.hasWorld) renderer.Draw(shown.world, *target);
  } else if (shown.hasWorld) {
    renderer.DrawAgain(shown.world, *target);  // copies its last image
  }
  std::swap(shown.interface, next.interface);
  renderer.Draw(shown.interface, *target);
  window.Present();
  return hasChanged;
}

void Display::FillNext(engine::Interface& interface, float progress) {
  next.hasWorld = !isLoading && view.Build(next.world, progress);
  interface.UpdateLayouts();  // the window may be new, or resized while the game is paused
  next.hasPreviews = engine::PreviewStage::DrawAll(renderer, progress);
  next.interface.Start(engine::Screen::Size());
  interface.Paint(next.interface, progress);
}

// Whether the next picture can show the world as it is in the last one.
bool Display::CanKeepWorld() const {
  if (!next.hasWorld || !shown.hasWorld) return next.hasWorld == shown.hasWorld;
  if (next.world == shown.world) return true;

  // Without a graphics card, the world also stands still behind a dark window, where hardly anybody sees it.
  if (quality.movesBehindWindows) return false;
  constexpr float barelyVisible = 0.25f;  // windows let 22 % of the light through once they have faded in
  const auto* gui = app::FindInSession<ui::GuiManager>();
  const bool isDark = gui && gui->WorldLight() < barelyVisible;
  return isDark && next.world.camera == shown.world.camera;
}

void Display::Clear() {
  renderer.Clear(*target, engine::colours::black);
  window.Present();
}

void Display::Save(engine::Interface& interface, const std::filesystem::path& file, int scale) {
  const engine::Vector2 size = engine::Screen::Size(), pixels = size * static_cast<float>(scale);
  engine::RenderTarget image(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
  engine::Screen::Resize(pixels);
  FillNext(interface, 1);
  engine::Screen::Resize(size);
  renderer.Clear(image, engine::colours::black);
  if (next.hasWorld) renderer.Draw(next.world, image);
  renderer.Draw(next.interface, image);
  image.Read().WritePng(file);
}
