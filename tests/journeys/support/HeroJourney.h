#pragma once
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/ItemFactory.h"
#include "game/ui/windows/GuiManager.h"
#include "tests/journeys/support/Journey.h"

// A hero who improves their gear between runs. The dungeon has no monsters: the run continues behind the screens, and
// loot would change what the tests count.
class HeroJourney : public Journey {
 protected:
  explicit HeroJourney(const app::StartOptions& start = {.dungeon = 1, .level = 24}) : Journey(start) {
    if (start.dungeon) CustomDungeon().monsterSignatures.clear();
  }
  void SetUp() override { EnterLocation(); }

  void Open(app::Event event, const char* state) {
    app::App::FSM().Event(event);
    WaitForState(state);
    Play(0.4);
  }
  void OpenHall() { Open(app::Event::ShowHall, "MenuState"); }  // leaves the run by the button in its corner

  static model::ItemFactory Items() { return model::ItemFactory(app::App::Service<config::Tables>()); }

  static std::shared_ptr<model::Gear> GiveGear(config::GearTypeEnum slot, config::RarityEnum rarity,
                                               int level = Hero().Level()) {
    const auto gear =
        Items().GetRandomGear(slot, rarity, level, {Hero().playerClass, Hero().sex}, Hero().Context().random);
    Hero().Gain(gear, "gift");
    return gear;
  }

  static std::shared_ptr<model::Resource> Give(std::shared_ptr<model::Resource> stack) {
    Hero().Gain(*stack, "gift");
    return stack;
  }
};
