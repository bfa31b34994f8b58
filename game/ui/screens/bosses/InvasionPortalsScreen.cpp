#include "game/ui/screens/bosses/InvasionPortalsScreen.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/LocationRecords.h"
#include "game/config/Locations.h"
#include "game/config/TableLookups.h"
#include "game/foundation/StateMachine.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/presentation/RarityLook.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/bosses/BossCardView.h"
#include "game/ui/screens/craft/CraftResultWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using app::App;
using engine::Translate;
using model::InvasionPortalsBossInfo;
using enum InvasionPortalsBossInfo::BossStatus;

namespace {

model::InvasionPortals& Portals() {
  return app::Session<model::InvasionPortals>();
}

const InvasionPortalsBossInfo& BossAt(int index) {
  return Portals().Bosses().at(static_cast<size_t>(index));
}

}  // namespace

void InvasionPortalsScreen::Describe(engine::Description<InvasionPortalsScreen>& d) {
  d.Inherit<BossChoice>();
  FIELDS(newBosses, tries, unknown, slain, pursuit, take, takeText);
  FUNCTIONS(Fight, TakeReward);
}

// Doesn't replace the bosses while the screen is closing, because a fight with one of them may have begun.
void InvasionPortalsScreen::OnUpdate() {
  if (!IsOpen()) return;
  BossChoice::OnUpdate();
  Portals().CheckForNewDay();
  if (Portals().HasUnseenBosses()) ShowBossesOfToday();
  newBosses->RefreshTimer(Portals().LeftTime());
}

// The boss that the player selected last time remains selected, unless there is nothing left to do there.
void InvasionPortalsScreen::Open() {
  BossChoice::Open();
  const bool areNew = !hasShownBosses || Portals().HasUnseenBosses();
  if (areNew || BossAt(Chosen()).rewardTaken) ShowBossesOfToday();
}

// Selects the boss that can be fought. If there is none, it selects one whose reward is unclaimed, because a badge in
// the Hall leads players to it. Otherwise, it selects the last one.
void InvasionPortalsScreen::ShowBossesOfToday() {
  const auto& all = Portals().Bosses();
  auto selected = std::ranges::find(all, Available, &InvasionPortalsBossInfo::status);
  if (selected == all.end()) selected = std::ranges::find_if(all, &InvasionPortalsBossInfo::HasUnclaimedReward);
  if (selected == all.end()) --selected;
  ShowBosses(static_cast<int>(all.size()), static_cast<int>(selected - all.begin()));
  hasShownBosses = true;
  Portals().OnBossesAreSeen();
}

void InvasionPortalsScreen::ShowCard(BossCardView& card, int boss) const {
  const InvasionPortalsBossInfo& info = BossAt(boss);
  const bool isLocked = info.status == Locked;
  card.Show(info.id, info.level, isLocked);
  if (isLocked) return card.SetTexts("", "");
  card.SetTexts(Translate("monster_" + info.id), LevelText(info.level));
  // Despite its name, this column contains a rarity.
  const auto rarity = engine::TryParse<config::RarityEnum>(info.levelInfo->BossCardFrameIconResourceId);
  card.SetGlow(presentation::LookOf(rarity.value_or(config::RarityEnum::Common)).edge);
}

void InvasionPortalsScreen::Refresh() {
  BossChoice::Refresh();
  const InvasionPortalsBossInfo& boss = BossAt(Chosen());
  // When a fight begins, this screen remains visible for a moment.
  const bool isAvailable = boss.status == Available || boss.status == InFight;
  const int remainingTries = boss.status == Available ? 1 : 0;
  const bool isSlain = boss.status == Slayed;
  ShowStatus(boss);
  tries->SetText(isAvailable ? Translate("uilabel_invasionportalsview_bossinfo_triescounterformat", remainingTries)
                             : "");

  slain->SetActive(isSlain);
  unknown->SetActive(!isSlain);
  loot->Owner().SetActive(isSlain);
  ShowLoot(ViewOf(boss.reward));

  pursuit->Owner().SetActive(boss.status == Escaped);
  pursuit->Show(app::Session<shop::Advertisements>().fightEscapedBoss,
                Translate("uilabel_invasionportalsview_button_pursuit"),
                {.onWatched = [this, boss = Chosen()] { FightEscaped(boss); }});
  fight->Owner().SetActive(!isSlain);
  const char* whyNot = boss.status == Escaped ? "uilabel_invasionportalsview_bossinfo_escapedbossstatuslabel"
                                              : "uilabel_invasionportalsview_bossinfo_lockedbossstatuslabel";
  fight->SetDisabledReason(isAvailable ? "" : whyNot);
  take->Owner().SetActive(isSlain);
  take->SetDisabledReason(boss.rewardTaken ? "uilabel_invasionportalsview_take_button_inactive" : "");
  takeText->SetText(Translate(boss.rewardTaken ? "uilabel_invasionportalsview_take_button_inactive"
                                               : "uilabel_invasionportalsview_take_button_active"));
}

void InvasionPortalsScreen::ShowStatus(const InvasionPortalsBossInfo& boss) {
  switch (boss.status) {
    case Available:
    case InFight:
      return ShowDetails(boss.id, config::TableLookups(Tables()).GetSkillIDs(boss.id, boss.level),
                         "uilabel_invasionportalsview_bossinfo_skillsdescription");
    case Slayed:
      return ShowText("");
    case Locked:
      return ShowText(Translate("uilabel_invasionportalsview_bossinfo_lockedbossstatuslabel"));
    case Escaped:
      return ShowText(Translate("uilabel_invasionportalsview_bossinfo_escapedbossstatuslabel"));
  }
}

void InvasionPortalsScreen::Fight() {
  const bool isPressedAgain = BossAt(Chosen()).status == InFight;
  if (!isPressedAgain) Begin(Chosen());
}

// If new bosses have come since the video began, there is nobody to bring back, and the video doesn't count.
void InvasionPortalsScreen::FightEscaped(int boss) {
  if (BossAt(boss).status != Escaped) return app::Session<shop::Advertisements>().fightEscapedBoss.EndCooldown();
  Portals().BringBack(boss);
  Begin(boss);
}

void InvasionPortalsScreen::Begin(int boss) {
  App::Game().nextLocation = Portals().PrepareFight(boss);
  App::FSM().Event(app::Event::NextFight);
}

void InvasionPortalsScreen::TakeReward() {
  Gui().ShowPopup<CraftResultWindow>(ViewOf(Portals().TakeReward(Chosen())));
}

}  // namespace ui
