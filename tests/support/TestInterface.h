/*
 * Gives a test a canvas to fill with elements and a pointer to work them with. Point and Press
 * queue their input and then run the world, so the effect can be checked right afterwards.
 */
#pragma once
#include "engine/input/Input.h"
#include "engine/render/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "tests/support/TestWorld.h"

// Sets a component's field from text, as content does.
inline void Set(engine::Component& component, std::string_view field, std::string_view text) {
  // The field must exist, as the result of the search is used unchecked.
  component.Class().FindField(field)->Read(component, text);
}

// A world with one canvas on a screen of 1280 x 720.
struct TestInterface : TestWorld {
  TestInterface() {
    engine::Screen::Resize({1280, 720});
    canvas = &Add("canvas").Add<engine::Canvas>();
  }

  template <class T = engine::Element>
  T& AddElement(std::string name, engine::Element* parent = nullptr) {
    engine::Object& parentObject = parent ? parent->Owner() : canvas->Owner();
    return parentObject.AddChild(std::move(name)).Add<T>();
  }
  void Point(engine::Vector2 position) {
    engine::Input::AddPointer(position);
    Frames();
  }
  // Carries no position, so call Point first.
  void Press(bool down) {
    engine::Input::AddPress(down);
    Frames();
  }

  engine::Interface interface{*this};
  engine::Canvas* canvas;
};
