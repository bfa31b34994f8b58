/*
 * Sells arena tokens when none of a kind are left, then carries on with what the player wanted to
 * do. Show stores the kind and the follow-up action, Refresh fills in the two offers for that
 * kind, and both the video and Buy end in FinishPurchase. OnUpdate closes the window without
 * running the action if a token turns up first.
 */
#include "game/ui/screens/arena/ArenaTokensWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/model/account/SavedGame.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/arena/TheArena.h"

namespace ui {

using arena::PaymentMethod;
using arena::Token;

namespace {

// A count of 2 for fights gives "+2" followed by the token-fight sprite.
std::string TextOf(Token kind, PaymentMethod method) {
  return fmt::format("+{} <sprite name=\"{}\"/>", TheArena().tokens.CountFor(kind, method),
                     kind == Token::Fight ? "token-fight" : "token-refresh");
}

}  // namespace

void ArenaTokensWindow::Describe(engine::Description<ArenaTokensWindow>& d) {
  FIELDS(sentence, amount, more, video, price);
  FUNCTIONS(Buy);
}

// `then` must hold a function, because FinishPurchase calls it without a check for empty.
void ArenaTokensWindow::Show(Token newKind, std::function<void()> then) {
  kind = newKind;
  afterPurchase = std::move(then);
}

void ArenaTokensWindow::OnUpdate() {
  if (!IsOpen()) return;
  if (TheArena().tokens.Count(kind) > 0) return Close();  // a new token has arrived in the meantime
  more->RefreshTimer(TheArena().tokens.TimeToNext(kind));
}

void ArenaTokensWindow::Refresh() {
  sentence->SetText(engine::Translate(kind == Token::Fight ? "arena_nofights" : "arena_noothers"));
  amount->SetText(TextOf(kind, PaymentMethod::Crystals));
  price->Show(config::CurrencyEnum::Hard, TheArena().tokens.Price(kind));
  auto& videos = app::Session<shop::Advertisements>();
  video->Show(kind == Token::Fight ? videos.arenaFightToken : videos.arenaRefreshToken,
              TextOf(kind, PaymentMethod::Video), {.onWatched = [this] { FinishPurchase(PaymentMethod::Video); }});
}

// Hands out nothing itself: the tokens come in FinishPurchase, once Payments calls the action.
void ArenaTokensWindow::Buy() {
  app::Session<shop::Payments>().Charge(
      {.paymentID = kind == Token::Fight ? "arena_fight_tokens" : "arena_refresh_tokens",
       .wallet = app::App::SavedGame().Account().wallet,
       .price = TheArena().tokens.Price(kind),
       .action = [this] { FinishPurchase(PaymentMethod::Crystals); },
       .isPossible = [this] { return IsOpen(); }});  // it closes when the player gets a token for free
}

// Called when the player has watched the video or has enough crystals.
void ArenaTokensWindow::FinishPurchase(PaymentMethod method) {
  // Comes before the action, which may call Show and so change `kind`, and which may need the new
  // tokens.
  TheArena().Buy(kind, method);  // deducts the crystals
  Close();
  const auto action = std::exchange(afterPurchase, {});  // it may show this window again, with another action
  action();
}

}  // namespace ui
