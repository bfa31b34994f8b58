/*
 * Lets the player pick a maze boss, then fight it or collect its loot by way of a video. `Open`
 * moves the carousel to the newest unlocked boss, and the base class calls `Refresh` when the
 * selection changes. `Refresh` derives the texts, the loot and the reasons for disabled buttons
 * from the chosen boss. A fight and a watched video both continue as events of the app's state
 * machine.
 */
#include "game/ui/screens/bosses/MazeScreen.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/config/TableLookups.h"
#include "game/foundation/StateMachine.h"
#include "game/model/loot/RunLoot.h"
#include "game/model/modes/Maze.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/bosses/BossCardView.h"
#include "game/ui/windows/GuiManager.h"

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

// These return a term that says why the button is disabled. Empty if it isn't.
const char* WhyNoToken() {
  return Maze().MazeTokens() > 0 ? "" : "uilabel_textnotification_notenoughtokens";
}
// The boss is checked before the tokens, so a locked boss is the reason given even if tokens are
// missing too.
const char* WhyNoFight(int boss) {
  if (!Maze().WasUnlocked(boss)) return "refusal_bossbefore";
  return WhyNoToken();
}
// Stricter than for a fight: the boss must have been defeated, not just unlocked.
const char* WhyNoBlitz(int boss) {
  if (!Maze().WasDefeated(boss)) return "refusal_neverbeaten";
  return WhyNoToken();
}

}  // namespace

void MazeScreen::Describe(engine::Description<MazeScreen>& d) {
  d.Inherit<BossChoice>();
  FIELDS(tokens, moreTokens, blitz);
  FUNCTIONS(Fight);
}

void MazeScreen::OnUpdate() {
  BossChoice::OnUpdate();
  moreTokens->RefreshTimer(Maze().TimeToMoreTokens());
}

// If another boss has been unlocked since the last time, selects it.
void MazeScreen::Open() {
  BossChoice::Open();
  const int count = static_cast<int>(Maze().Bosses().size());
  // Capped at the last card: with 10 bosses, an index of 10 becomes 9.
  const int unlocked = std::min(Maze().LastUnlockedBossIndex(), count - 1);
  // `lastUnlocked` starts at -1, so an index of 0 or more fills the carousel on the first opening.
  // Later, the player's own selection stays until another boss is unlocked.
  if (unlocked == lastUnlocked) return;
  lastUnlocked = unlocked;
  ShowBosses(count, unlocked);
}

void MazeScreen::ShowCard(BossCardView& card, int boss) const {
  const config::MazeBossInfo& info = MazeBoss(boss);
  const auto power = presentation::NumberFormatter::Format(info.recommendedPower);
  // A locked boss still gets its name, level and recommended power below; only its figure is
  // hidden.
  card.Show(info.id, info.level, !Maze().WasUnlocked(boss));
  card.SetTexts(Translate("monster_" + info.id), LevelText(info.level),
                Translate("uilabel_mazeview_bosscard_recommendedpower", power));
}

void MazeScreen::Refresh() {
  BossChoice::Refresh();
  const config::MazeBossInfo& boss = MazeBoss(Chosen());
  ShowDetails(boss.id, config::TableLookups(Tables()).GetSkillIDs(boss.id, boss.level),
              "uilabel_mazeview_bossinfo_skillsdescription");
  ShowLoot(app::Session<model::RunLoot>().lootRules.GetLootViewForMazeBoss(
      boss, app::Session<combat::HeroStats>().LootRecipient()));

  tokens->SetText(Translate("uilabel_mazeview_tokencounter", Maze().MazeTokens()));
  fight->SetDisabledReason(WhyNoFight(Chosen()));
  blitz->Show(app::Session<shop::Advertisements>().blitz, Translate("uilabel_mazeview_button_blitz"),
              {.onWatched = [] { App::FSM().Event(app::Event::SkipFight); }, .whyNot = WhyNoBlitz(Chosen())});
}

void MazeScreen::Fight() {
  // Set before the event, so that whatever handles NextFight finds the new location.
  App::Game().nextLocation = std::make_shared<config::MazeLocation>(MazeBoss(Chosen()), Chosen());
  App::FSM().Event(app::Event::NextFight);
}

}  // namespace ui
