#pragma once
#include <memory>
#include <span>
#include <string>

#include "engine/core/Colour.h"
#include "engine/core/Event.h"
#include "engine/core/Vector.h"

namespace engine {

class Painter;
class Texture;

// Debug panels for developers: written in a few lines, painted over everything, and never seen by players. While an
// instance exists, it raises onShow every frame. Listeners then build their windows from the widgets below.
class DeveloperGui {
 public:
  DeveloperGui();
  ~DeveloperGui();
  DeveloperGui(const DeveloperGui&) = delete;

  Event<> onShow;
  bool takesPointer = false;  // blocks the game's own interface, wherever the pointer is

  // Contains all widgets created during its lifetime. It converts to false while it is collapsed.
  class Window {
   public:
    Window(const char* title, Vector2 position);  // `position` is the initial position, in pixels from the top left
    ~Window();
    explicit operator bool() const { return isOpen; }

   private:
    bool isOpen;
  };

  // An ID scope: keeps apart widgets with the same label that belong to different subjects.
  class IdScope {
   public:
    explicit IdScope(const void* subject);
    ~IdScope();
  };

  // Each returns true if the developer used it in this frame.
  static bool Button(const std::string& text, bool isChosen = false);
  static bool Button(const std::string& text, Colour colour);
  static bool Toggle(const char* label, bool& value);
  static bool Slider(const std::string& label, float& value, float low, float high);
  static bool Field(const char* label, float& value);
  static bool Field(const char* label, int& value);
  static bool Field(const char* label, std::string& value);
  static bool Choice(const char* id, std::span<const std::string> names, int& chosen, int perRow);
  static bool Section(const std::string& title);  // true while it is expanded
  static void Text(const std::string& text, Colour colour = colours::white);
  static void SameLine();

 private:
  void Paint(Painter& painter);
  void ForwardInput();

  std::unique_ptr<Texture> letters;
  Connection onPaint;
  long latestFrame = -1;  // the world frame whose input was forwarded last
  bool hasPointer = false;
};

}  // namespace engine
