#include "game/ui/screens/hall/CharacterSelectionWindow.h"

#include <gtest/gtest.h>

TEST(CharacterSelectionWindowTest, NamesHave3To16CharactersOfAnyScript) {
  using enum ui::CharacterSelectionWindow::CharacterNameValidationResult;
  const struct {
    const char* name;  // as typed
    ui::CharacterSelectionWindow::CharacterNameValidationResult result;
  } cases[] = {
      {"", NameIsEmpty},        {"Bo", OutOfCharLimit}, {"   ", NameIsEmpty},     {" Bo ", OutOfCharLimit},
      {"Bromgar the Old ", Ok}, {"Ян", OutOfCharLimit}, {"Бромгар Железный", Ok}, {"Bromgar the Elder", OutOfCharLimit},
  };
  for (const auto& [name, result] : cases)
    EXPECT_EQ(ui::CharacterSelectionWindow::ValidateCharacterName(name), result) << name;
}
