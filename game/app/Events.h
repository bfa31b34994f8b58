#pragma once

namespace app {

// Events that the game flow reacts to. Buttons send most of them. The row of a state in flow/States.cpp says where each
// leads.
enum class Event {
  StopGame,     // the player sees why: a lost connection or an error
  RestartGame,  // restarts the whole game
  Reload,       // the same, but the player chooses a hero again
  Reconnect,    // after a lost connection or an error
  LoadingComplete,
  CharacterSelected,
  MenuLoadingComplete,
  LocationLoadingComplete,
  TermsAccepted,  // and the privacy policy

  LoadLocation,
  BossDefeated,    // or when a tower floor is cleared
  DefeatedByBoss,  // also in any special fight, such as one in the tower
  PlayerDeath,     // in a dungeon, on the way to its boss

  GoIntoBattle,
  ShowHall,
  OpenBag,  // from a run
  ShowEquipment,
  ShowInventory,
  ShowSkills,
  ShowCraft,
  ShowShop,
  ShowTower,
  ShowMaze,
  ShowInvasionPortals,
  ShowArena,
  ShowWheel,

  // From the screens on which the player chooses a fight, and from its result
  NextFight,    // also after a result, even if it is the same fight again
  SkipFight,    // only in the tower and the maze
  LeaveResult,  // back to where the player chose the fight
  Resurrect,
};

}  // namespace app
