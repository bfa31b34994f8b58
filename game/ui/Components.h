#pragma once

// Each of these makes the components of one folder available to content.
namespace ui {
void RegisterControls();
void RegisterCommon();
void RegisterWindows();
void RegisterArena();
void RegisterCraft();
void RegisterHud();
void RegisterItems();
void RegisterLoading();
void RegisterHall();
void RegisterOffers();
void RegisterBosses();
void RegisterQuests();
void RegisterResults();
void RegisterSettings();
void RegisterShop();
void RegisterSkills();
void RegisterTower();
void RegisterWheel();
}  // namespace ui
