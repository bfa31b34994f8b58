#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace engine {

// A line that the player writes. A press begins, Enter or a press elsewhere ends it.
class InputField : public Pressable, public ClickHandler {
 public:
  static void Describe(Description<InputField>& d);

  const std::string& Text() const { return text; }
  void SetText(std::string value);
  Ref<Label> Placeholder() const { return placeholder; }  // seen while there is no text
  int Longest() const { return longest; }
  Event<const std::string&> OnChange;
  Event<> OnEntered;  // the player has ended it with Enter

  // Gets the text, where the letter would go and the letter; answers what goes there, or 0 for nothing.
  std::function<char32_t(const std::string& text, int index, char32_t letter)> Check;

  void SetWriting(bool value);
  static bool IsAnyWriting();  // keys are letters meanwhile

  void OnPointerClick(const PointerEvent&) override { SetWriting(Answers()); }
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  void Take(char32_t letter);
  void Write(char32_t letter, const std::string& before);
  void EraseLast();
  void Show();

  std::string text;
  int longest = 0;  // in letters; 0: any length
  Ref<Label> label, placeholder;
  bool writing = false;
  bool allChosen = false;  // what comes next takes the place of the text
  long began = 0;          // the frame
};

}  // namespace engine
