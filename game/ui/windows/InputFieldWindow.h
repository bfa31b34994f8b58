#pragma once
#include <functional>
#include <string>

#include "engine/ui/InputField.h"
#include "game/ui/windows/Window.h"

namespace ui {

struct InputFieldWindowParameters {
  std::string title, placeholderText, confirmButtonText, cancelButtonText;  // translation keys or plain text
  std::function<void(const std::string&)> onConfirm, onCancel;              // called with the text
  // Called for each typed character with the text so far, the position and the character. Returns the character to
  // insert, or 0 for none.
  std::function<char32_t(const std::string& text, int index, char32_t letter)> OnValidateInputDelegate;
};

// Asks the player for a line of text. Both confirming and cancelling notify the caller.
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
  void Finish(std::function<void(const std::string&)> callback);

  InputFieldWindowParameters parameters;
  engine::Ref<engine::InputField> input;
  engine::Ref<engine::Label> title, count, continueText, backText;
};

}  // namespace ui
