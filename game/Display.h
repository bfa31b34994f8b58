#pragma once
#include <filesystem>
#include <memory>
#include <optional>

#include "engine/render/components/SmoothView.h"
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/ui/Interface.h"

// The window and what is drawn in it.
class Display {
 public:
  // Sets environment variables that the graphics driver reads. Call it before any thread starts: the audio thread reads
  // the environment too.
  static void ChooseDriver(bool offscreen);
  // By default, the quality depends on whether there is a graphics card.
  explicit Display(bool offscreen, const std::optional<engine::RenderQuality>& quality = {});

  // While the game loads, only the interface is drawn, without vsync.
  void SetLoading(bool value);
  bool ReadEvents();  // handles player and desktop events; true if the window must be redrawn
  // Shows the interface on top of the scenes. `progress` is that of FramePacer. Returns false if nothing has changed
  // since the last frame. Then, the window stays as it is, unless it `mustRedraw`.
  bool Draw(engine::Interface& interface, float progress = 1, bool mustRedraw = false);
  void Clear();                                                   // shows black immediately
  double ShortestFrame() const { return quality.shortestFrame; }  // seconds
  // Saves the current frame as a PNG, rendered at `scale` times the width and height.
  void Save(engine::Interface& interface, const std::filesystem::path& file, int scale);

 private:
  struct Contents {
    bool hasWorld = false;
    engine::DrawList world;
    engine::Painter interface;
  };
  void WarmUp();
  bool FitTarget();  // matches the window's size; false if it already did
  // Collects what is visible. Returns true if it must be drawn in any case.
  bool Gather(engine::Interface& interface, float progress);
  bool IsSameWorld() const;  // whether the last picture of the world can be shown again

  engine::Window window;
  const engine::RenderQuality quality;
  bool isLoading = false;
  engine::Renderer renderer;
  engine::SmoothView view;
  Contents next, drawn;
  std::unique_ptr<engine::RenderTarget> target;  // the window, in its present size
};
