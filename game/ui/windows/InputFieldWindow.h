#pragma once
#include <functional>
#include <string>

#include "engine/ui/InputField.h"
#include "game/ui/windows/Window.h"

namespace ui {

struct InputFieldWindowParameters {
  std::string title, placeholderText, confirmButtonText, cancelButtonText;  // terms, or as they are shown
  std::function<void(const std::string&)> onConfirm, onCancel;              // with the text
  // Gets the text, where the letter would go and the letter; answers what goes there, or 0 for nothing.
  std::function<char32_t(const std::string& text, int index, char32_t letter)> OnValidateInputDelegate;
};

// Asks the player for a line of text. Whoever asked hears of it in either case.
class InputFieldWindow : public Window {
 public:
  static void Describe(engine::Description<InputFieldWindow>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "CommonInput"; }

  void Show(InputFieldWindowParameters newParameters);
  void Confirm();
  void Cancel();
  void Leave() override { Cancel(); }

 private:
  void Refresh() override;
  void Finish(std::function<void(const std::string&)> tell);

  InputFieldWindowParameters parameters;
  engine::Ref<engine::InputField> input;
  engine::Ref<engine::Label> title, count, continueText, backText;
};

}  // namespace ui
