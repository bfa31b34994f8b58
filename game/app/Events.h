#pragma once

// Events that the game flow reacts to. The row of a state in flow/States.cpp lists those that its buttons send.
namespace app::events {

constexpr const char* StopGame = "connection_lost";        // the player sees why: a lost connection or an error
constexpr const char* RestartGame = "start_anew";          // restarts the whole game
constexpr const char* Reload = "reload";                   // the same, but the player chooses a hero again
constexpr const char* Reconnect = "send_request_success";  // after a lost connection or an error
constexpr const char* LoadingComplete = "on_loading_complete";
constexpr const char* CharacterSelected = "on_character_selected";
constexpr const char* MenuLoadingComplete = "on_menu_loading_complete";
constexpr const char* LocationLoadingComplete = "on_location_loading_complete";

constexpr const char* LoadLocation = "load_location";
constexpr const char* BossDefeated = "on_boss_defeated";  // or when a tower floor is cleared
constexpr const char* DefeatedByBoss = "on_boss_won";     // also in any special fight, such as one in the tower
constexpr const char* PlayerDeath = "on_player_death";    // in a dungeon, on the way to its boss

constexpr const char* Back = "return";
constexpr const char* GoIntoBattle = "go_into_battle";
constexpr const char* ShowHall = "show_hall";
constexpr const char* ShowEquipment = "show_equipment";
constexpr const char* ShowInventory = "show_inventory";
constexpr const char* ShowSkills = "show_skills";
constexpr const char* ShowCraft = "show_craft";
constexpr const char* ShowShop = "show_shop";
constexpr const char* ShowTower = "show_tower";
constexpr const char* ShowMaze = "show_maze";
constexpr const char* ShowInvasionPortals = "show_invasionportals";
constexpr const char* ShowArena = "show_arena";
constexpr const char* ShowWheel = "show_wheel";

constexpr const char* GoIntoTower = "go_into_tower";
constexpr const char* BlitzTower = "blitz_tower";
constexpr const char* GoIntoMaze = "go_into_maze";
constexpr const char* BlitzMaze = "blitz_maze";
constexpr const char* GoIntoPortal = "invasion_portals_fight_button_pressed";
constexpr const char* GoIntoArena = "go_into_arena";

constexpr const char* VictoryNext = "victory_next";
constexpr const char* VictoryBack = "victory_select";    // back to where the hero came from
constexpr const char* PortalVictoryNext = "go_to_menu";  // after a portal boss; the reward is at the portals
constexpr const char* DefeatRetry = "defeat_retry";
constexpr const char* DefeatResume = "defeat_resume";
constexpr const char* DefeatBack = "defeat_select";
constexpr const char* DefeatResurrect = "defeat_resurrect";

}  // namespace app::events
