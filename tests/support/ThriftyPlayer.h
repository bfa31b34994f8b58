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

// What a plain player does with his things between two runs: he learns skills, wears what is better, gets rid of the
// rest, and buys whatever makes him stronger, the cheapest first, until his gold is spent. He does so through the
// buttons of the game, from the hall or any screen beside it, as far as the lessons have come.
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
