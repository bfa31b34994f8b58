#include "game/ui/screens/wheel/WheelInterface.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/account/Rewards.h"
#include "game/app/Session.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/ui/controls/InfoView.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/ingame/HeaderView.h"
#include "game/ui/screens/menu/NewsBadge.h"
#include "game/ui/screens/results/RewardView.h"
#include "game/ui/screens/wheel/WheelFace.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Icons.h"
#include "game/ui/things/PriceLabel.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using app::App;
using wheel::Way;

namespace {

wheel::Wheel& TheWheel() {
  return app::Session<wheel::Wheel>();
}
shop::Advertisement& TheVideo() {
  return app::Session<shop::Advertisements>().RouletteSpin;
}

// Gear is always a single piece; for everything else, shows the amount.
void ShowPrize(InfoView& row, const config::ICellItemView& prize) {
  const auto* stack = dynamic_cast<const config::ICellQuantityItemView*>(&prize);
  const std::string icon = IconOf(prize);
  row.Show({.icon = icon, .name = stack ? presentation::NumberFormatter::Format(stack->QuantityModel().Value()) : ""});
}

}  // namespace

void WheelInterface::Describe(engine::Description<WheelInterface>& d) {
  FIELDS(face, prize, free, video, crystals, ways, now, next, timer, price);
  OPERATIONS(TurnFree, TurnForVideo, TurnForCrystals);
}

void WheelInterface::OnCreate() {
  Follow(Hero().OnLevelChanged);
  Follow(Hero().Context().OnChanged);
}

void WheelInterface::Leave() {
  if (!IsTurning()) Screen::Leave();
}

// If the screen closes while the wheel is turning, the prize isn't shown. The player has had it since pressing the
// button.
void WheelInterface::OnClosed() {
  passed = turning;
  won.clear();
  Hold(false);
  TheWheel().Leave();
}

// While the wheel turns, all other controls are disabled. The header and the badges aren't updated, because they would
// reveal the prize.
void WheelInterface::Hold(bool isHeld) {
  const engine::Object& around = *Gui().Owner().Find("PlayerInterface");
  ways->Refuse(isHeld ? "refusal_moment" : "");
  around.Need<engine::Group>().SetInteractable(!isHeld);
  around.GetBelow<HeaderView>()->SetEnabled(!isHeld);
  for (NewsBadge* badge : around.AllBelow<NewsBadge>()) badge->SetEnabled(!isHeld);
}

void WheelInterface::TurnFree() {
  Turn(Way::Free);
}
void WheelInterface::TurnForVideo() {
  TheVideo().Show([this] { Turn(Way::Video); });
}
void WheelInterface::TurnForCrystals() {
  app::Session<shop::Payments>().Charge({"fortune_wheel_spin", App::Data().Player(), config::CurrencyEnum::Hard,
                                         TheWheel().Price(), [this] { Turn(Way::Crystals); }});
}

// The pointer is at the top, so the wheel has to turn back by the angle of the winning sector.
void WheelInterface::Turn(Way way) {
  if (IsTurning()) return;
  const wheel::Stop stop = TheWheel().Turn(way);
  won = stop.prize;
  from = angle;
  const float end = WheelFace::step * static_cast<float>(stop.place);
  constexpr float rounds = 5;
  to = end + 360 * (std::ceil((from - end) / 360) + rounds);
  passed = 0;
  Hold(true);
}

void WheelInterface::OnUpdate() {
  timer->RefreshTimer(Hero().Context().LeftOfDay());
  if (!IsTurning()) return;
  passed = std::min(turning, passed + engine::Time::RealDelta());
  const float left = 1 - passed / turning;
  Place(to + (from - to) * left * left * left);
  if (!IsTurning()) Stand();
}

void WheelInterface::Place(float newAngle) {
  angle = std::fmod(newAngle, 360.0f);
  face->Owner().SetRotation(engine::Rotation::Euler(0, 0, newAngle));
  int place = 0;
  for (const auto& child : prize->Owner().Parent()->Children()) {
    constexpr float distance = 168;
    child->SetRotation({});
    child->Need<engine::Element>().SetPlace(WheelFace::On(WheelFace::step * static_cast<float>(place++), distance));
  }
}

void WheelInterface::Stand() {
  Hold(false);
  Gui().ShowPopup<RewardView>(account::GivenReward{"uilabel_menuview_wheel", std::exchange(won, {})});
  MarkOld();
}

// New prizes only appear once the wheel has stopped.
void WheelInterface::Refresh() {
  if (IsTurning()) return;
  ShowEach(prize, TheWheel().Prizes(), [](InfoView& row, const auto& thing) { ShowPrize(row, *thing); });
  Place(angle);
  const bool isFree = TheWheel().FreeTurns() > 0;
  free->SetActive(isFree);
  now->SetActive(isFree);
  next->SetActive(!isFree);
  video->SetActive(!isFree && TheVideo().ViewsLeft() > 0);
  crystals->SetActive(!isFree);
  price->Show(config::CurrencyEnum::Hard, TheWheel().Price());
}

}  // namespace ui
