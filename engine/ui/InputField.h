#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace engine {

// A single-line text field. Pressing it starts typing; Enter ends it.
class InputField : public Pressable, public ClickHandler {
 public:
  static void Describe(Description<InputField>& d);

  const std::string& Text() const { return text; }
  void SetText(std::string value);
  int MaxLength() const { return maxLength; }
  Event<const std::string&> onChange;
  Event<> onEntered;  // the player finished the text with Enter

  void SetFocused(bool value);
  static bool IsAnyFocused();  // if true, keys are text and must not trigger anything else

  void OnPointerClick(const PointerEvent&) override { SetFocused(CanBePressed()); }
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  void HandleLetter(char32_t letter);
  void Write(char32_t letter, const std::string& oldText);
  void EraseLast();
  void UpdateDisplay();

  std::string text;
  int maxLength = 0;  // in letters; 0 means unlimited
  Ref<Label> label;
  Ref<Label> placeholder;  // visible while there is no text
  bool focused = false;
  bool allSelected = false;  // all text is selected; the next letter replaces it
  long focusFrame = 0;       // the frame in which the field got the focus
};

}  // namespace engine
