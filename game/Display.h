#pragma once
#include <filesystem>
#include <memory>
#include <optional>

#include "engine/render/components/SmoothView.h"
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/ui/Interface.h"

// The window and the pictures in it. A picture consists of the world, and of the interface on top of it.
//
// Drawing takes long, most of all the world. So if nothing has changed since the last picture, the window stays as it
// is. If only the interface has changed, the image of the world is used again.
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
  // Draws a new picture if anything has changed since the last one, or if it `mustRedraw`. Returns whether anything has
  // changed. `progress` is that of FramePacer.
  bool Draw(engine::Interface& interface, float progress = 1, bool mustRedraw = false);
  void Clear();                                                   // shows black immediately
  double ShortestFrame() const { return quality.shortestFrame; }  // seconds
  // Saves the current frame as a PNG, rendered at `scale` times the width and height.
  void Save(engine::Interface& interface, const std::filesystem::path& file, int scale);

 private:
  struct Picture {
    bool hasWorld = false;
    engine::DrawList world;
    engine::Painter interface;
    bool hasPreviews = false;  // of heroes or bosses in the interface
  };
  void WarmUp();
  bool FitTarget();  // matches the window's size; false if it already did
  void FillNext(engine::Interface& interface, float progress);
  bool CanKeepWorld() const;

  engine::Window window;
  const engine::RenderQuality quality;
  bool isLoading = false;
  engine::Renderer renderer;
  engine::SmoothView view;
  Picture next;   // filled with what is visible now, to find out whether it must be drawn
  Picture shown;  // what the window shows
  std::unique_ptr<engine::RenderTarget> target;  // the window, in its present size
};
