#pragma once
#include <string>
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/config/PlayerClass.h"
#include "game/ui/windows/Window.h"

namespace model {
class Hero;
}

namespace ui {

// Character selection. The selected class stands at the front of the stage, and the next available one waits behind it.
// If the player has no hero of the selected class yet, they enter a name to create one.
class CharacterSelectionWindow : public Window {
 public:
  static constexpr size_t characterNameLengthMin = 3, characterNameLengthMax = 16;  // Unicode code points
  // Returns what is wrong with a name, as part of the translation keys of its message. Empty if nothing is.
  static std::string ValidateCharacterName(std::string_view name);

  static void Describe(engine::Description<CharacterSelectionWindow>& d);
  void OnCreate() override;  // selects the hero of the last session
  std::string_view WindowName() const override { return "CharacterSelection"; }
  void Leave() override;  // continues with the hero of the last session; without one, asks whether to quit the game

  void Next() { Turn(1); }
  void Previous() { Turn(-1); }
  void SelectWaiting();
  void OnDoneButtonClick();

 private:
  void Refresh() override;
  void DressStage();
  void Turn(int steps);
  void Select(config::PlayerClass hero);
  config::PlayerClass Waiting() const;
  void ShowInputNameWindow();
  void OnNameEntered(const std::string& name);
  void Start(const std::string& name);

  config::PlayerClass selectedClass = config::PlayerClass::Dwarf;
  engine::Ref<engine::Icon> characterIcon;
  engine::Ref<engine::Label> levelAndName, characterClass, classDescription, doneText;
  engine::Ref<engine::Button> doneButton;
  engine::Ref<engine::Icon> mark;  // template for the row of marks that shows which class is selected
};

}  // namespace ui
