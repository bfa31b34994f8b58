#pragma once
#include "game/app/States.h"

// What happens in the hall and on the screens around it. The hero may fight on in the dungeon behind them.
namespace flow {

// The frame around all these screens, with the buttons that lead from one to another
void ShowScreenFrame();
void HideScreenFrame();  // also closes everything that was opened on top

void ShowHall();

// These prepare the state that the player goes to, and return it.
app::State StayInHallIfOpen();  // new players go into battle, because the hall is still locked
app::State CloseWindowsInHall();
app::State GoIntoBattle();  // back into the fight that is going on, or else into a new one

}  // namespace flow
