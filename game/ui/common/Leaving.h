#pragma once
#include <functional>
#include <string_view>

// Players can lose something by leaving the game or a run. These functions know what, and ask first.
namespace ui {

class GuiManager;

constexpr std::string_view quitQuestion = "ExitScreen";  // its name in `GuiManager::OnWindow`

// Always asks whether to quit, and says what that costs.
void AskToQuit(GuiManager& gui);
bool IsAskedToQuit(const GuiManager& gui);  // whether this question is open; nothing may cover or close it

// Asks players who close the game's window, but only if they would lose something. If they close it again while the
// question is open, the game quits.
void AskBeforeClosing(GuiManager& gui);

// Calls `endRun`. If the player would lose scrolls, they are asked first. In the question, {0} is the number of these
// scrolls, and {1} the number that opens the portal.
void ConfirmEndOfRun(const char* question, const char* answer, std::function<void()> endRun);
void LeaveRunForFight(std::function<void()> begin);       // likewise, to begin a fight elsewhere
void ConfirmChangeOfHero(std::function<void()> restart);  // also asks if the restart costs unsaved progress

// Whether a hero who was beaten by the boss of a dungeon can go on with the fight. They can do so once per run.
bool CanGetUpAgain();

}  // namespace ui
