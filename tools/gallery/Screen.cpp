/*
 * Pictures of interface templates are made here in one pass: the named templates are put into a
 * fresh world together, the world runs up to the wanted moment, and the result is drawn offscreen
 * and read back. The screen gets its size before any template is instantiated, so the first layout
 * already uses it. Scenes are drawn ahead of the interface, which therefore lies over them.
 */
#include <fmt/format.h>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/render/components/Drawable.h"
#include "engine/render/device/Screen.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Interface.h"
#include "tests/support/TestWorld.h"
#include "tools/gallery/OffscreenRenderer.h"
#include "tools/gallery/Pictures.h"

engine::Image gallery::DrawScreen(const RenderOptions& options) {
  TestWorld world;
  engine::Interface interface(world);
  engine::Assets assets({engine::ContentFolder()});
  engine::Screen::Resize({static_cast<float>(options.width), static_cast<float>(options.height)});
  for (const Subject& shown : options.subjects) {
    const engine::Object* screen = assets.Template(shown.name);
    if (!screen) throw std::invalid_argument(fmt::format("There is no template \"{}\"", shown.name));
    engine::Instantiate(*screen);
  }
  world.Frames(2);  // until it has a layout
  // There is one picture, so just the first moment counts. An empty list makes at() throw.
  world.Seconds(static_cast<double>(options.at.at(0)));

  OffscreenRenderer renderer(options.width, options.height, options.transparent);
  engine::Painter painter;
  painter.Start(engine::Screen::Size());
  interface.Paint(painter);
  renderer.Clear(engine::Colour::FromHex("#1F2538"));
  if (engine::DrawList scenes; engine::BuildDrawList(scenes)) renderer.Draw(scenes);
  renderer.Draw(painter);
  // Three vertices make one triangle.
  fmt::print("{} draw calls, {} triangles\n", painter.Batches().size(), painter.Vertices().size() / 3);
  return renderer.Read();
}
