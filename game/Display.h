#pragma once
#include <filesystem>
#include <memory>

#include "engine/render/Renderer.h"
#include "engine/render/Window.h"
#include "engine/ui/Interface.h"

// The window and the picture in it.
class Display {
 public:
  explicit Display(bool offscreen);

  // While the game loads, there is only its interface to be seen, and no frame waits for the screen.
  void SetLoading(bool value);
  void ReadEvents();                        // what the player and the desktop did to the window
  void Draw(engine::Interface& interface);  // over what the scenes show now
  void Show();
  void Clear();                                        // to black, at once
  void Save(const std::filesystem::path& file) const;  // what was drawn last, as PNG

 private:
  engine::Window window;
  bool isLoading = false;
  engine::Renderer renderer;
  engine::DrawList scenes;
  engine::Painter painter;
  std::unique_ptr<engine::Target> target;  // as large as the window
};
