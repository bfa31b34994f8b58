/*
 * Calls every registration function that the header declares, so that content can use the
 * components; a new folder needs its own line here.
 */
#include "game/ui/Components.h"

#include "game/Components.h"

void ui::RegisterInterface() {
  RegisterControls();
  RegisterCommon();
  RegisterWindows();
  RegisterArena();
  RegisterCraft();
  RegisterHud();
  RegisterItems();
  RegisterLoading();
  RegisterHall();
  RegisterOffers();
  RegisterBosses();
  RegisterQuests();
  RegisterResults();
  RegisterSettings();
  RegisterShop();
  RegisterSkills();
  RegisterTower();
  RegisterWheel();
}
