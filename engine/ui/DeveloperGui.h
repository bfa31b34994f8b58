#pragma once
#include <span>
#include <string>

#include "engine/core/Colour.h"
#include "engine/core/Event.h"
#include "engine/core/Vector.h"

namespace engine {

class Painter;

// Panels for those who develop the game: written in a few lines, painted over everything, never seen by players. While
// a gui exists, OnShow is raised for each picture; whoever hears it builds its windows anew from what stands here.
class DeveloperGui {
 public:
  DeveloperGui();
  ~DeveloperGui();
  DeveloperGui(const DeveloperGui&) = delete;

  Event<> OnShow;
  bool TakesPointer = false;  // the game's own interface waits, wherever the pointer is

  // What follows stands in it until it ends. It is not there while it is folded.
  class Window {
   public:
    Window(const char* title, Vector2 place);  // at first, in pixels from the top left
    ~Window();
    explicit operator bool() const { return isOpen; }

   private:
    bool isOpen;
  };

  // One of several that look alike: what stands in it is told from that of the others.
  class Part {
   public:
    explicit Part(const void* subject);
    ~Part();
  };

  // Each says whether the developer has used it in this picture.
  static bool Button(const std::string& text, bool isChosen = false);
  static bool Button(const std::string& text, Colour colour);
  static bool Toggle(const char* label, bool& value);
  static bool Slider(const std::string& label, float& value, float low, float high);
  static bool Field(const char* label, float& value);
  static bool Field(const char* label, int& value);
  static bool Field(const char* label, std::string& value);
  static bool Choice(const char* id, std::span<const std::string> names, int& chosen, int perRow);
  static bool Section(const std::string& title);  // whether it is unfolded
  static void Text(const std::string& text, Colour colour = colours::white);
  static void SameLine();

 private:
  void Paint(Painter& painter);
  void GiveInput();

  Connection onPaint;
  bool hasPointer = false;
};

}  // namespace engine
