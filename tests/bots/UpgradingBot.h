#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "game/config/GearType.h"
#include "game/config/Rarity.h"

class GameDriver;
namespace model {
class Gem;
}

// Does what an average player does between two runs: learns skills, equips better gear, gets rid of the rest, and buys
// upgrades, the cheapest first, until the gold is spent. Makes rare materials from lesser ones if that is all it takes
// to craft better gear. Uses the game's own buttons, from the hall or any of its screens, as far as the tutorial has
// unlocked them. Only materials are made and gems upgraded without them, because that would take too many presses.
class UpgradingBot {
 public:
  explicit UpgradingBot(GameDriver& game) : game(game) {}

  void UpgradeHero();

 private:
  struct Purchase {
    int price = 0;
    std::function<void()> buy;
  };
  using Buttons = std::vector<std::string>;
  using Purchases = std::vector<Purchase>;

  void CloseWindows();
  void Press(const Buttons& buttons);  // one after the other
  void PressInList(const char* list, size_t index, std::string_view part = "");
  void PressAtSkills(const std::string& skill, const Buttons& buttons);
  void PressAtSlot(config::GearTypeEnum slot, const Buttons& buttons);

  void LearnSkills();
  void EquipBetterGear();
  void RemoveSpareGear();
  void SellOrRecycle(config::RarityEnum rarity, const char* button);
  void FillSockets();
  void SetGem(config::GearTypeEnum slot, size_t socket, const model::Gem& gem);
  bool BuyTheCheapest();

  void AddSkillUpgrades(Purchases& purchases);
  void AddSharpening(Purchases& purchases);
  void AddCraftedGear(Purchases& purchases);
  void Craft(config::GearTypeEnum slot, config::RarityEnum rarity);
  void AddSockets(Purchases& purchases);
  static void AddGemUpgrades(Purchases& purchases);

  GameDriver& game;
};
