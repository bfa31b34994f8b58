#include <fmt/format.h>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/render/device/Screen.h"
#include "engine/render/seen/Drawn.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Interface.h"
#include "tools/gallery/Easel.h"
#include "tools/gallery/Pictures.h"

engine::Image gallery::DrawScreen(const Wish& wish) {
  engine::World world(true);
  engine::Interface interface(world);
  engine::Assets assets({engine::ContentFolder()});
  engine::Screen::Resize({static_cast<float>(wish.width), static_cast<float>(wish.height)});
  for (const Exhibit& shown : wish.exhibits) {
    const engine::Object* screen = assets.Template(shown.name);
    if (!screen) throw std::invalid_argument(fmt::format("There is no template \"{}\"", shown.name));
    engine::Instantiate(*screen);
  }
  const int frames = 2 + static_cast<int>(wish.at.at(0) * 60);
  for (int i = 0; i < frames; ++i) world.Frame(1.0 / 60);

  Easel easel(wish.width, wish.height, wish.open);
  engine::Painter painter;
  painter.Start(engine::Screen::Size());
  interface.Paint(painter);
  easel.Clear(engine::Colour::FromHex("#1F2538"));
  if (engine::DrawList scenes; engine::ShowScenes(scenes)) easel.Draw(scenes);
  easel.Draw(painter);
  fmt::print("{} draw calls, {} triangles\n", painter.Runs().size(), painter.Vertices().size() / 3);
  return easel.Read();
}
