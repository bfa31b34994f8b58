#pragma once
#include <filesystem>
#include <memory>

#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/ui/Interface.h"

// The window and the picture in it.
class Display {
 public:
  // Sets what the driver reads from the environment. No other thread may run yet: the sound's reads it, too.
  static void ChooseDriver(bool offscreen);
  explicit Display(bool offscreen);

  // While the game loads, there is only its interface to be seen, and no frame waits for the screen.
  void SetLoading(bool value);
  bool ReadEvents();  // what the player and the desktop did to the window; true if it must be shown anew
  // Over what the scenes show now. False if that is the last picture again: then it is not drawn.
  bool Draw(engine::Interface& interface);
  void Show();
  void Clear();  // to black, at once
  // The same picture in full, as PNG, with so many times the pixels each way.
  void Save(engine::Interface& interface, const std::filesystem::path& file, int enlarged);

 private:
  struct Contents {
    bool hasWorld = false;
    engine::DrawList world;
    engine::Painter interface;
  };
  void WarmUp();
  bool FitTarget();                           // to the screen; false if it does already
  bool Gather(engine::Interface& interface);  // what is to be seen now; true if it always must be drawn
  void DrawInto(engine::Target& picture);     // what was gathered

  engine::Window window;
  bool isLoading = false;
  engine::Renderer renderer;
  Contents next, drawn;
  std::unique_ptr<engine::Target> target;  // as large as the window
};
