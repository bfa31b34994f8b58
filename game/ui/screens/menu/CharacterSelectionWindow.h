#pragma once
#include <string>
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/config/PlayerClass.h"
#include "game/ui/windows/Window.h"

namespace model {
class Character;
}

namespace ui {

// Whom the player plays. The classes take turns at the front of the stage; who has no hero of the chosen one yet makes
// him, with a name.
class CharacterSelectionWindow : public Window {
 public:
  static constexpr size_t characterNameLengthMin = 3, characterNameLengthMax = 16;  // letters of any script
  enum class CharacterNameValidationResult { Ok, NameIsEmpty, OutOfCharLimit };
  static CharacterNameValidationResult ValidateCharacterName(std::string_view name);

  static void Describe(engine::Description<CharacterSelectionWindow>& d);
  void OnCreate() override;  // begins with the hero of the last session
  std::string_view WindowName() const override { return "CharacterSelection"; }
  void Leave() override;  // back to the hero of the last session; without one it asks whether to leave the game

  void Next() { Turn(1); }
  void Previous() { Turn(-1); }
  void OnDoneButtonClick();

 private:
  void Refresh() override;
  void DressStage();
  void Turn(int steps);
  void ShowInputNameWindow();
  void OnNameEntered(const std::string& name);
  void Refuse(const char* title, const char* description);
  void Start(const std::string& name);

  config::PlayerClass selectedClass = config::PlayerClass::Dwarf;
  engine::Ref<engine::Icon> characterIcon;
  engine::Ref<engine::Label> levelAndName, characterClass, classDescription, doneText;
  engine::Ref<engine::Button> doneButton;
  engine::Ref<engine::Icon> mark;  // the pattern of all
};

}  // namespace ui
