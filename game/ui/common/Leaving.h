#pragma once
#include <functional>

// Players can lose something by leaving the game or a fight. These functions know what, and ask first.
namespace ui {

class GuiManager;

// Always asks whether to quit, and says what that costs.
void AskToQuit(GuiManager& gui);
bool IsAskedToQuit(const GuiManager& gui);  // whether this question is open; nothing may cover or close it

// Asks players who close the game's window, but only if they would lose something. If they close it again while the
// question is open, the game quits.
void AskBeforeClosing(GuiManager& gui);

// These call the function immediately if the player loses nothing. Otherwise, they ask first, and only call it if the
// player agrees.
void GiveUpFight(std::function<void()> leave);  // after a defeat, to do something else
void ConfirmChangeOfHero(std::function<void()> restart);

// Whether a hero who was beaten by the boss of a dungeon can go on with the fight. They can do so once per run.
bool CanGetUpAgain();

}  // namespace ui
