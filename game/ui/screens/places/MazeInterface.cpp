#include "game/ui/screens/places/MazeInterface.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/config/StuffManager.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/loot/Balance.h"
#include "game/model/modes/Maze.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Advertisements.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/places/BossCardView.h"
#include "game/ui/screens/places/HorizontalLootList.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Names.h"
#include "game/ui/things/PriceLabel.h"
#include "game/ui/things/Stuff.h"
#include "game/ui/things/VideoButton.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/TextNotification.h"

namespace ui {

using app::App;
using engine::Translate;

namespace {

model::Maze& Maze() {
  return app::Session<model::Maze>();
}

const config::MazeBossInfo& MazeBoss(int place) {
  return Maze().Bosses().at(static_cast<size_t>(place));
}

}  // namespace

void MazeInterface::Describe(engine::Description<MazeInterface>& d) {
  d.Inherit<BossChoice>();
  FIELDS(tokens, moreTokens, price, blitz);
  OPERATIONS(Fight, Blitz);
}

void MazeInterface::OnCreate() {
  Follow(Maze().OnChanged);
  Follow(Hero().Consumables.Cells().OnChange);
}

void MazeInterface::OnUpdate() {
  BossChoice::OnUpdate();
  moreTokens->RefreshTimer(Maze().TimeToMoreTokens());
}

void MazeInterface::Open() {
  BossChoice::Open();
  const int count = static_cast<int>(Maze().Bosses().size());
  const int next = std::min(Maze().LastUnlockedBossIndex(), count - 1);
  if (next != std::exchange(furthest, next)) ShowBosses(count, next);
}

void MazeInterface::ShowCard(BossCardView& card, int boss) const {
  const config::MazeBossInfo& info = MazeBoss(boss);
  const auto power = presentation::NumberFormatter::Format(info.RecommendedPower);
  card.Show(info.ID, info.Level, !Maze().WasUnlocked(boss));
  card.SetTexts(Translate("monster_" + info.ID), LevelText(info.Level),
                Translate("uilabel_mazeview_bosscard_recommendedpower", power));
}

void MazeInterface::Refresh() {
  BossChoice::Refresh();
  const config::MazeBossInfo& boss = MazeBoss(Chosen());
  TellOf(boss.ID, config::StuffManager(Stuff()).GetSkillIDs(boss.ID, boss.Level),
         "uilabel_mazeview_bossinfo_skillsdescription");
  loot->Refresh(
      app::Session<model::Balance>().LootManager.GetLootViewForMazeBoss(boss, App::Game().Player()->LootFinder()));

  const int owned = Maze().MazeTokens();
  tokens->SetText(Translate("uilabel_mazeview_tokencounter", owned));
  price->Show("token-maze", "1");
  const bool isTaught = App::Service<app::Gates>().IsOpen(app::Gate::IsMazeTutorActive);
  const char* lacksToken = owned > 0 ? "" : "uilabel_textnotification_notenoughtokens";
  fight->Refuse(!Maze().WasUnlocked(Chosen()) ? "refusal_bossbefore" : isTaught ? "" : lacksToken);
  blitz->Show(app::Session<shop::Advertisements>().Blitz, Translate("uilabel_mazeview_button_blitz"),
              Maze().WasDefeated(Chosen()) ? lacksToken : "refusal_neverbeaten");
}

// Without tokens the button only works in the tutorial, where the fight takes place anyway.
void MazeInterface::Fight() {
  if (Maze().MazeTokens() < 1) Gui().Notify(TextNotificationType::NotEnoughTokens);
  const auto begin = [boss = Chosen()] {
    App::Game().CustomLocation = std::make_shared<config::MazeLocation>(MazeBoss(boss), boss);
    App::FSM().Event(app::events::GoIntoMaze);
  };
  if (App::Service<app::Gates>().IsOpen(app::Gate::IsMazeTutorActive)) return begin();
  AskIfBagIsFull("uilabel_global_notenough_spacefull", [this, begin] { Gui().LeaveRunForFight(begin); });
}

void MazeInterface::Blitz() {
  app::Session<shop::Advertisements>().Blitz.Show([this] {
    AskIfBagIsFull("uilabel_global_notenough_spacefull", [] { App::FSM().Event(app::events::BlitzMaze); });
  });
}

}  // namespace ui
