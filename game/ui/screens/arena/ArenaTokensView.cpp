/*
 * Offers tokens of one kind, for a video or for crystals, when the player has run out of them.
 * Show stores the kind and what to do afterwards; both ways of getting tokens meet in Take, which
 * books them, closes the window and continues the interrupted action.
 */
#include "game/ui/screens/arena/ArenaTokensView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/model/account/Data.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/arena/TheArena.h"
#include "game/ui/things/PriceLabel.h"
#include "game/ui/things/VideoButton.h"

namespace ui {

using arena::Token;
using arena::Way;

namespace {

shop::Advertisement& VideoFor(Token kind) {
  auto& videos = app::Session<shop::Advertisements>();
  return kind == Token::Fight ? videos.ArenaFightToken : videos.ArenaRefreshToken;
}

// Three fight tokens give "+3" followed by the token-fight sprite.
std::string TextOf(Token kind, Way way) {
  return fmt::format("+{} <sprite name=\"{}\"/>", TheArena().TokensFor(kind, way),
                     kind == Token::Fight ? "token-fight" : "token-refresh");
}

}  // namespace

void ArenaTokensView::Describe(engine::Description<ArenaTokensView>& d) {
  FIELDS(sentence, amount, more, video, price);
  OPERATIONS(WatchVideo, Buy);
}

// The callback must not be empty, because Take calls it unchecked and an empty std::function
// throws.
void ArenaTokensView::Show(Token wanted, std::function<void()> onBought) {
  taps.Begin();
  kind = wanted;
  then = std::move(onBought);
  MarkOld();
}

void ArenaTokensView::OnUpdate() {
  if (!IsOpen()) return;
  // This closes the window without calling `then`: the player has to start the action again.
  if (TheArena().Tokens(kind) > 0) return Close();  // a new token has arrived in the meantime
  more->RefreshTimer(TheArena().TimeToMore(kind));
}

void ArenaTokensView::Refresh() {
  sentence->SetText(engine::Translate(kind == Token::Fight ? "arena_nofights" : "arena_noothers"));
  amount->SetText(TextOf(kind, Way::Crystals));
  price->Show(config::CurrencyEnum::Hard, TheArena().Price(kind));
  video->Show(VideoFor(kind), TextOf(kind, Way::Video));
}

void ArenaTokensView::WatchVideo() {
  // Tokens are granted only in the callback, not when the video is started.
  VideoFor(kind).Show([this] { Take(Way::Video); });
}

void ArenaTokensView::Buy() {
  if (taps.IsSecond()) return;
  app::Session<shop::Payments>().Charge({kind == Token::Fight ? "arena_fight_tokens" : "arena_refresh_tokens",
                                         app::App::Data().Player(), config::CurrencyEnum::Hard, TheArena().Price(kind),
                                         [this] { Take(Way::Crystals); }});
}

void ArenaTokensView::Take(Way way) {
  // Booking comes first, because the callback counts the tokens again and would otherwise reopen
  // this window.
  TheArena().Buy(kind, way);
  Close();
  // Emptying `then` before the call makes it run once, and a new callback stored during the call
  // isn't overwritten.
  std::exchange(then, {})();
}

}  // namespace ui
