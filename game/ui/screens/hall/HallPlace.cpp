/*
 * Fills in the signs and badges of the places in the hall. A constant table links the event that a
 * place sends to one function for the text of its sign and one that tells whether there is news;
 * most of these read the session. Refresh finds the row for its own event, checks whether the
 * place is open and shows the results. OnUpdate invalidates the view when the minute changes, so
 * that the times on the signs stay current.
 */
#include "game/ui/screens/hall/HallPlace.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Names.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/windows/EventSender.h"
#include "game/ui/windows/Places.h"
#include "game/wheel/Wheel.h"

namespace ui {

using engine::Translate;

namespace {

// The index counts from 0, so index 9 is shown as floor 10.
std::string HighestFloor() {
  return FloorText(app::Session<model::Tower>().HighestFloorIndex() + 1);
}

std::string MazeTokens() {
  return Translate("uilabel_mazeview_tokencounter", app::Session<model::Maze>().MazeTokens());
}

std::string WaitingBosses() {
  const auto isWaiting = [](const model::InvasionPortalsBossInfo& boss) {
    using enum model::InvasionPortals::BossStatus;
    return boss.status != Slayed && boss.status != Escaped;
  };
  const auto waiting = std::ranges::count_if(app::Session<model::InvasionPortals>().Bosses(), isWaiting);
  // Without a waiting boss the text is empty, which makes Refresh hide the sign.
  return waiting ? Translate("uilabel_menuview_bossesformat", static_cast<int>(waiting)) : std::string();
}
bool HasBosses() {
  const auto& portals = app::Session<model::InvasionPortals>();
  return portals.HasUnseenBosses() || portals.HasUnclaimedReward();
}

// Signs are updated once a minute, so they don't show seconds: the last minute reads "1m".
std::string TimeTo(const char* term, engine::TimeSpan left) {
  constexpr engine::TimeSpan minute = std::chrono::minutes(1);
  // A time of zero or less stays as it is, while 20 seconds become a full minute.
  if (left > engine::TimeSpan()) left = std::max(left, minute);
  const std::string time = FormatTime(left, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes);
  // An empty time stays empty, so that the sign is hidden instead of showing the term without a
  // time.
  return time.empty() ? time : Translate(term, time);
}

std::string SeasonTimeLeft() {
  return TimeTo("arena_seasonend", app::Session<arena::Arena>().SeasonTimeLeft());
}
bool HasFights() {
  return app::Session<arena::Arena>().tokens.Count(arena::Token::Fight) > 0 ||
         app::Session<account::Rewards>().HasUnseen(online::RewardPlacement::Arena);
}

std::string TimeToRestock() {
  return TimeTo("uilabel_shopview_freerefreshtimer", app::Session<shop::Shop>().market.LeftTime());
}
bool HasNewGoods() {
  return app::Session<shop::Shop>().market.HasNewItems();
}

// Decides both the badge and the text of the sign, so the two agree.
bool HasFreeSpin() {
  return app::Session<wheel::Wheel>().NextPayment() != wheel::PaymentMethod::Crystals;
}
std::string FreeSpin() {
  if (HasFreeSpin()) return Translate("uilabel_menuview_freeturn");
  return TimeTo("uilabel_menuview_freeturnformat", Hero().Context().TimeUntilMidnight());
}

struct Row {
  app::Event place;
  std::string (*signText)() = [] { return std::string(); };  // empty if nothing is waiting there
  bool (*hasNews)() = [] { return false; };                  // whether there is something new to look at or to do
};

// An event that a HallPlace sends needs a row here, as Refresh relies on finding one. ShowCraft
// keeps both defaults, so it has no text and no badge while it is open.
constexpr Row rows[] = {
    {app::Event::ShowCraft},
    {app::Event::ShowTower, HighestFloor},
    {app::Event::ShowInvasionPortals, WaitingBosses, HasBosses},
    {app::Event::ShowMaze, MazeTokens},
    {app::Event::ShowShop, TimeToRestock, HasNewGoods},
    {app::Event::ShowWheel, FreeSpin, HasFreeSpin},
    {app::Event::ShowArena, SeasonTimeLeft, HasFights},
};

}  // namespace

void HallPlace::Describe(engine::Description<HallPlace>& d) {
  FIELDS(line, badge);
}

// Some signs show the time left. That changes once a minute, as days and seasons end on a full minute.
void HallPlace::OnUpdate() {
  const int64_t minute = Hero().Context().clock.Time().UnixSeconds() / 60;
  // Stores the new minute and compares it with the old one in a single step. Second 119 is in
  // minute 1 and second 120 in minute 2, so the view is invalidated between them.
  if (std::exchange(shownMinute, minute) != minute) Invalidate();
}

void HallPlace::AttractAttention(app::State state) {
  auto& sign = *Owner().GetInSubtree<Motion>();
  sign.Play();
  // The listener refers to the sign, so the sign must exist for as long as the connection does.
  // Entering other states leaves it playing.
  arrival = app::App::FSM().onStateChanged.Connect([&sign, state](std::optional<app::State>, app::State now) {
    if (now == state) sign.Stop();
  });
}

void HallPlace::Refresh() {
  const app::Event place = Owner().Need<EventSender>().EventToSend();
  const Row& row = *std::ranges::find(rows, place, &Row::place);
  const Access access = AccessTo(place);
  badge->SetActive(access.IsOpen() && row.hasNews());
  std::string signText;
  // A place that is closed for a reason other than the level keeps an empty text and so has no
  // sign.
  if (access.IsOpen())
    signText = row.signText();
  else if (access.isLevelTooLow)
    signText = access.WhyNot();  // "From level 12"
  line->SetText(signText);
  line->Owner().SetActive(!signText.empty());
}

}  // namespace ui
