/*
 * Lets the hero pick a maze boss to fight for a token, or to blitz for a video. Open sets up the
 * ring of bosses, ShowCard fills one card of it, and Refresh shows what depends on the chosen boss
 * and the tokens left. The progress lives in the session's maze model; the screen itself remembers
 * the boss it last opened at and the timing of taps. Fight and Blitz take no token here, they send
 * events to the state machine.
 */
#include "game/ui/screens/places/MazeInterface.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Popup.h"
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
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/places/BossCardView.h"
#include "game/ui/screens/places/HorizontalLootList.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/TextNotification.h"

namespace ui {

using app::App;
using engine::Translate;

namespace {

model::Maze& Maze() {
  return app::Session<model::Maze>();
}

const config::MazeBossInfo& MazeBoss(int index) {
  return Maze().Bosses().at(static_cast<size_t>(index));
}

}  // namespace

void MazeInterface::Describe(engine::Description<MazeInterface>& d) {
  d.Inherit<BossChoice>();
  FIELDS(tokens, moreTokens, price, blitz);
  OPERATIONS(Fight, Blitz);
}

void MazeInterface::OnCreate() {
  RefreshOn(Maze().OnChanged);
  RefreshOn(Hero().Consumables.Cells().OnChange);
}

// While the screen appears, quick taps may still be meant for the button that closed the victory screen.
void MazeInterface::OnUpdate() {
  BossChoice::OnUpdate();
  if (Owner().Need<engine::Popup>().State() == engine::PopupState::Showing) taps.Begin();
  // Refresh hangs on events, but time passes without one, so the countdown is updated in each
  // frame.
  moreTokens->RefreshTimer(Maze().TimeToMoreTokens());
}

void MazeInterface::Open() {
  BossChoice::Open();
  const int count = static_cast<int>(Maze().Bosses().size());
  // The cap keeps the index inside the list: with 10 bosses, 10 becomes 9.
  const int next = std::min(Maze().LastUnlockedBossIndex(), count - 1);
  // As furthest starts at -1, the first opening sets up the ring. Later ones do so only if next
  // has changed, for example from 3 to 4.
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
  ShowDetails(boss.ID, config::StuffManager(Stuff()).GetSkillIDs(boss.ID, boss.Level),
              "uilabel_mazeview_bossinfo_skillsdescription");
  loot->Refresh(
      app::Session<model::Balance>().LootManager.GetLootViewForMazeBoss(boss, App::Game().Player()->LootRecipient()));

  const int owned = Maze().MazeTokens();
  tokens->SetText(Translate("uilabel_mazeview_tokencounter", owned));
  price->Show("token-maze", "1");
  const bool isLesson = App::Service<app::Gates>().IsOpen(app::Gate::IsMazeTutorActive);
  const char* tokenReason = owned > 0 ? "" : "uilabel_textnotification_notenoughtokens";
  const char* fightReason = isLesson ? "" : tokenReason;
  // A locked boss refuses the fight whatever else holds. For an unlocked one and 0 tokens, the
  // fight is refused outside the tutorial and allowed in it.
  fight->SetDisabledReason(Maze().WasUnlocked(Chosen()) ? fightReason : "refusal_bossbefore");
  // The tutorial makes no exception here: with 0 tokens the blitz is refused even then.
  blitz->Show(app::Session<shop::Advertisements>().Blitz, Translate("uilabel_mazeview_button_blitz"),
              Maze().WasDefeated(Chosen()) ? tokenReason : "refusal_neverbeaten");
}

// Without tokens, the button is only enabled in the tutorial, where the fight takes place in spite of the message.
void MazeInterface::Fight() {
  if (taps.IsSecond()) return;
  if (Maze().MazeTokens() < 1) Gui().Notify(TextNotificationType::NotEnoughTokens);
  // The boss is captured now because begin may run later, after a question, when Chosen() could
  // give another one. The location is set before the event, so that it is there when the state
  // machine reacts.
  const auto begin = [boss = Chosen()] {
    App::Game().CustomLocation = std::make_shared<config::MazeLocation>(MazeBoss(boss), boss);
    App::FSM().Event(app::events::GoIntoMaze);
  };
  // The lesson skips both the question about the full bag and LeaveRunForFight.
  if (App::Service<app::Gates>().IsOpen(app::Gate::IsMazeTutorActive)) return begin();
  AskIfInventoryIsFull("uilabel_global_notenough_spacefull", [this, begin] { Gui().LeaveRunForFight(begin); });
}

// Asks first, so that a player who declines hasn't watched a video for nothing.
void MazeInterface::Blitz() {
  AskIfInventoryIsFull("uilabel_mazeview_skipwithfullbag", [] {
    app::Session<shop::Advertisements>().Blitz.Show([] { App::FSM().Event(app::events::BlitzMaze); });
  });
}

}  // namespace ui
