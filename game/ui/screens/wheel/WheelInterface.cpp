#include "game/ui/screens/wheel/WheelInterface.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/account/Rewards.h"
#include "game/app/Session.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/controls/InfoView.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/ingame/HeaderView.h"
#include "game/ui/screens/menu/NewsBadge.h"
#include "game/ui/screens/results/RewardView.h"
#include "game/ui/screens/wheel/WheelFace.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using app::App;
using wheel::PaymentMethod;

namespace {

wheel::Wheel& TheWheel() {
  return app::Session<wheel::Wheel>();
}
shop::Advertisement& TheVideo() {
  return app::Session<shop::Advertisements>().RouletteSpin;
}

// The chime for new gear would reveal the prize.
wheel::SpinResult SpinSilently(PaymentMethod method) {
  struct Silence {
    bool& isMuted = App::Service<presentation::SoundHandler>().Mute;
    Silence() { isMuted = true; }
    ~Silence() { isMuted = false; }
  } const silence;
  return TheWheel().Spin(method);
}

// Gear is always a single piece; for everything else, shows the amount.
void ShowPrize(InfoView& row, const config::ICellItemView& prize) {
  const auto* stack = dynamic_cast<const config::ICellQuantityItemView*>(&prize);
  const std::string icon = IconOf(prize);
  row.Show({.icon = icon, .name = stack ? presentation::NumberFormatter::Format(stack->QuantityModel().Value()) : ""});
}

}  // namespace

void WheelInterface::Describe(engine::Description<WheelInterface>& d) {
  FIELDS(face, prize, free, video, crystals, buttons, now, next, timer, price);
  OPERATIONS(TurnFree, TurnForVideo, TurnForCrystals);
}

void WheelInterface::OnCreate() {
  RefreshOn(Hero().OnLevelChanged);
  RefreshOn(Hero().Context().OnChanged);
}

void WheelInterface::Leave() {
  if (!IsTurning()) Screen::Leave();
}

// If the screen closes while the wheel is turning, the prize isn't shown. The player has had it since pressing the
// button.
void WheelInterface::OnClosed() {
  turnTime = turnDuration;
  won.clear();
  LockControls(false);
  TheWheel().Leave();
}

// While the wheel turns, all other controls are disabled. The header and the badges aren't updated, because they would
// reveal the prize.
void WheelInterface::LockControls(bool isLocked) {
  const engine::Object& around = *Gui().Owner().Find("PlayerInterface");
  buttons->SetDisabledReason(isLocked ? "refusal_moment" : "");
  around.Need<engine::Group>().SetInteractable(!isLocked);
  around.GetInSubtree<HeaderView>()->SetEnabled(!isLocked);
  for (NewsBadge* badge : around.AllInSubtree<NewsBadge>()) badge->SetEnabled(!isLocked);
}

void WheelInterface::TurnFree() {
  Turn(PaymentMethod::Free);
}
void WheelInterface::TurnForVideo() {
  TheVideo().Show([this] { Turn(PaymentMethod::Video); });
}
void WheelInterface::TurnForCrystals() {
  app::Session<shop::Payments>().Charge({"fortune_wheel_spin", App::Data().Player(), config::CurrencyEnum::Hard,
                                         TheWheel().Price(), [this] { Turn(PaymentMethod::Crystals); }});
}

// The pointer is at the top, so the wheel has to turn back by the angle of the winning sector.
void WheelInterface::Turn(PaymentMethod method) {
  if (IsTurning()) return;
  const wheel::SpinResult result = SpinSilently(method);
  won = result.prize;
  from = angle;
  const float end = WheelFace::step * static_cast<float>(result.index);
  const float roundsToCatchUp = std::ceil((from - end) / 360);  // the wheel never turns back
  constexpr float rounds = 3;
  to = end + 360 * (roundsToCatchUp + rounds);
  turnTime = 0;
  LockControls(true);
}

void WheelInterface::OnUpdate() {
  timer->RefreshTimer(Hero().Context().TimeUntilMidnight());
  if (!IsTurning()) return;
  turnTime = std::min(turnDuration, turnTime + engine::Time::RealDelta());
  const float remaining = 1 - turnTime / turnDuration;
  // Speeds up, then slows down for longer.
  const float shareLeft = remaining * remaining * remaining * (4 - 3 * remaining);
  SetAngle(to + (from - to) * shareLeft);
  if (!IsTurning()) OnStopped();
}

void WheelInterface::SetAngle(float newAngle) {
  angle = std::fmod(newAngle, 360.0f);
  face->Owner().SetRotation(engine::Rotation::Euler(0, 0, newAngle));
  int index = 0;
  for (const auto& child : prize->Owner().Parent()->Children()) {
    constexpr float distance = 168;
    child->SetRotation({});
    child->Need<engine::Element>().SetPosition(
        WheelFace::PositionAt(WheelFace::step * static_cast<float>(index++), distance));
  }
}

void WheelInterface::OnStopped() {
  LockControls(false);
  Gui().ShowPopup<RewardView>(account::GivenReward{"uilabel_menuview_wheel", std::exchange(won, {})});
  Invalidate();
}

// New prizes only appear once the wheel has stopped.
void WheelInterface::Refresh() {
  if (IsTurning()) return;
  ShowEach(prize, TheWheel().Prizes(), [](InfoView& row, const auto& item) { ShowPrize(row, *item); });
  SetAngle(angle);
  const bool isFree = TheWheel().FreeSpins() > 0;
  free->SetActive(isFree);
  now->SetActive(isFree);
  next->SetActive(!isFree);
  video->SetActive(!isFree && TheVideo().ViewsLeft() > 0);
  crystals->SetActive(!isFree);
  price->Show(config::CurrencyEnum::Hard, TheWheel().Price());
}

}  // namespace ui
