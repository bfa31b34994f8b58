#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "game/config/GearType.h"
#include "game/config/Rarity.h"

class PlayedGame;
namespace model {
class Gem;
}

// Does what an average player does between two runs: learns skills, equips better gear, gets rid of the rest, and buys
// upgrades, the cheapest first, until the gold is spent. Uses the game's own buttons, from the hall or any of its
// screens, as far as the tutorial has unlocked them.
class ThriftyPlayer {
 public:
  explicit ThriftyPlayer(PlayedGame& game) : game(game) {}

  void Shop();

 private:
  struct Wish {
    int price = 0;
    std::function<void()> fulfil;
  };
  using Buttons = std::vector<std::string>;
  using Wishes = std::vector<Wish>;

  void LeaveWindows();
  void Press(const Buttons& buttons);  // one after the other
  void PressInList(const char* list, size_t place, std::string_view part = "");
  void PressAtSkills(const std::string& skill, const Buttons& buttons);
  void PressAtSlot(config::GearTypeEnum slot, const Buttons& buttons);

  void LearnSkills();
  void WearWhatIsBetter();
  void ClearTheBag();
  void GetRidOf(config::RarityEnum rarity, const char* way);
  void FillSockets();
  void SetGem(config::GearTypeEnum slot, size_t socket, const model::Gem& gem);
  bool BuyTheCheapest();

  void WishSkills(Wishes& wishes);
  void WishSharpness(Wishes& wishes);
  void WishGear(Wishes& wishes);
  void Craft(config::GearTypeEnum slot, config::RarityEnum rarity);
  void WishSockets(Wishes& wishes);
  static void WishGems(Wishes& wishes);

  PlayedGame& game;
};
