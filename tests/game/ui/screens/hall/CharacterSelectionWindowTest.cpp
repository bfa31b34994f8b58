/*
 * Checks name validation, which ignores spaces at the ends and counts characters, not bytes: the
 * last name has 16 characters but 31 bytes in UTF-8. An empty result means that the name is
 * accepted.
 */
#include "game/ui/screens/hall/CharacterSelectionWindow.h"

#include <gtest/gtest.h>

TEST(CharacterSelectionWindowTest, NamesHave3To16CharactersOfAnyScript) {
  constexpr const char *empty = "characternameempty", *outOfRange = "nameisoutofrange";
  const struct {
    const char *name, *error;  // the name as typed
  } cases[] = {
      {"", empty},
      {"   ", empty},
      {"Bo", outOfRange},
      {" Bo ", outOfRange},
      {"Ян", outOfRange},
      {"Bromgar the Elder", outOfRange},
      {"Bromgar the Old ", ""},
      {"Бромгар Железный", ""},
  };
  for (const auto& [name, error] : cases)
    EXPECT_EQ(ui::CharacterSelectionWindow::ValidateCharacterName(name), error) << name;
}
