/*
 * Declares a window that holds one callback at a time: Show stores it, and Confirm closes the
 * window and calls it with the text.
 */
#pragma once
#include <functional>
#include <string>

#include "engine/ui/InputField.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Asks the player to name their hero.
class HeroNameWindow : public Window {
 public:
  static void Describe(engine::Description<HeroNameWindow>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "CommonInput"; }

  // Must come before Confirm, which calls the stored function. Leave closes the window without
  // calling it.
  void Show(std::function<void(const std::string& name)> whenConfirmed);
  void Confirm();
  void Leave() override { Close(); }

 private:
  void Refresh() override;

  std::function<void(const std::string&)> onConfirm;
  engine::Ref<engine::InputField> input;
  engine::Ref<engine::Label> count;
};

}  // namespace ui
