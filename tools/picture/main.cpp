// Shows a template as the player would see it, without starting the game:
//   picture_tool Prefabs/UI/Loading loading.png [width height] [seconds]
#include <cstdlib>
#include <iostream>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/render/device/Screen.h"
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/render/seen/Drawn.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Interface.h"
#include "game/Components.h"

namespace {

// The window is created before the renderer and the target, and goes after them, because locals
// are destroyed in reverse order. The interface is drawn last so that it covers the scenes.
void Draw(engine::Interface& interface, const std::filesystem::path& file) {
  const engine::Vector2 pixels = engine::Screen::Size();
  const engine::Window window("picture", pixels);
  engine::Renderer renderer;
  engine::Target target(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
  engine::Painter painter;
  painter.Start(pixels);
  interface.Paint(painter);
  renderer.Clear(target, engine::Colour::FromHex("#1F2538"));
  if (engine::DrawList scenes; engine::ShowScenes(scenes)) renderer.Draw(scenes, target);
  renderer.Draw(painter, target);
  target.Read().WritePng(file);
  std::cout << painter.Runs().size() << " draw calls, " << painter.Vertices().size() / 3 << " triangles\n";
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    std::cerr << "picture_tool TEMPLATE FILE.png [WIDTH HEIGHT] [SECONDS]\n";
    return 2;
  }
  // Has to happen before Draw opens the window, since SDL picks its video driver then.
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  engine::World world(true);
  engine::Interface interface(world);
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  // More than four arguments mean that both width and height were given. Resizing comes before
  // Instantiate, so the template is never laid out in the old size.
  if (argc > 4) engine::Screen::Resize({std::stof(argv[3]), std::stof(argv[4])});

  const engine::Object* screen = assets.Template(argv[1]);
  if (!screen) {
    std::cerr << "There is no template \"" << argv[1] << "\"\n";
    return 1;
  }
  engine::Instantiate(*screen);
  // Seconds are the last argument if there are one or three after the file. "800 600 1.5" makes
  // argc 6 and gives 2 + 90 = 92 frames; "800 600" alone gives just the 2.
  const int frames = 2 + static_cast<int>(argc == 4 || argc == 6 ? std::stof(argv[argc - 1]) * 60 : 0);
  for (int i = 0; i < frames; ++i) world.Frame(1.0 / 60);
  Draw(interface, argv[2]);
}
