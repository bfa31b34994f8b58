/*
 * Fills the shop's sections with cards and keeps tabs, scroll position and notes in step.
 * Selecting a tab or scrolling changes showsAll or the highlighted tab and then invalidates the
 * screen, and Refresh rebuilds the cards, the visibility of the sections and the notes from the
 * session's shop. OnUpdate runs the timers and invalidates the screen when the current promotion
 * is no longer the one on display. Tabs, sections and notes are matched by object name, so these
 * names must agree with each other and with the strings used here.
 */
#include "game/ui/screens/shop/ShopScreen.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/shop/ShopAdCardView.h"
#include "game/ui/screens/shop/ShopCurrencyCardView.h"
#include "game/ui/screens/shop/ShopItemCardView.h"
#include "game/ui/screens/shop/SpecialShopProductCardView.h"
#include "game/ui/screens/shop/TheShop.h"

namespace ui {

namespace {

// Numbers the cards from 1 in the order of the packs, so the third pack is shown with size 3. The
// count starts again with each call, so crystals and gold are numbered separately.
void ShowPacks(engine::Ref<ShopCurrencyCardView>& cardTemplate, const std::vector<shop::CurrencyPack>& packs) {
  int size = 0;
  ShowEach(cardTemplate, packs, [&size](ShopCurrencyCardView& card, const auto& pack) { card.Show(pack, ++size); });
}

// Without a paying video for this reward, the whole card is hidden and its old content isn't
// touched.
void ShowVideo(ShopAdCardView& card, config::VideoReward reward) {
  shop::Advertisement* video = app::Session<shop::Advertisements>().FindPaying(reward);
  card.Owner().SetActive(video != nullptr);
  if (video) card.Show(*video);
}

// If several promotions are active at once, only the first one counts. Null if there are none.
const config::Promotion* CurrentPromotion() {
  const auto promotions = TheShop().promotions.ActivePromotions();
  return promotions.empty() ? nullptr : promotions.front();
}

}  // namespace

void ShopScreen::Describe(engine::Description<ShopScreen>& d) {
  FIELDS(tabs, notes, scroll, luck, luckTimer, promotionName, promotionTimer, crystalVideo, goldVideo, good,
         crystalPack, goldPack, special, nothingSpecial);
}

void ShopScreen::OnCreate() {
  Listen(scroll->onChange, [this] { HighlightTabInView(); });
  // Narrows the shop to the selected section. The other methods highlight a tab with
  // SelectTabSilently so that this doesn't run.
  Listen(tabs->onTabSelected, [this] {
    showsAll = false;
    StartAtTop();
  });
}

// Each opening starts with all sections again, so ShowSection only has an effect if it is called
// after this.
void ShopScreen::Open() {
  showsAll = true;
  tabs->SelectTabSilently("Market");  // only highlights it, so all sections remain
  StartAtTop();
  Screen::Open();
}

// Everything except Soft leads to the crystals.
static std::string_view SectionOf(config::CurrencyEnum currency) {
  return currency == config::CurrencyEnum::Soft ? "Gold" : "Crystals";
}

void ShopScreen::ShowSection(config::CurrencyEnum currency) {
  tabs->SelectTab(SectionOf(currency));
}

bool ShopScreen::IsShowing(config::CurrencyEnum currency) const {
  return IsOpen() && !showsAll && tabs->Selected() == SectionOf(currency);
}

// Needed whenever the set of visible sections changes, because an offset within the long list
// means nothing within a single section.
void ShopScreen::StartAtTop() {
  scroll->Content().SetPosition({});
  scroll->ClampToBounds();
  Invalidate();
}

// A promotion may also begin or end while the shop is open.
void ShopScreen::OnUpdate() {
  luckTimer->RefreshTimer(TheShop().market.LuckLeftTime());
  // Returns before the old promotion's timer is touched. RefreshNotes then stores the new
  // promotion, which ends the difference.
  if (CurrentPromotion() != promotion) return Invalidate();
  if (promotion) promotionTimer->RefreshTimer(TheShop().promotions.LeftTime(*promotion));
}

void ShopScreen::HighlightTabInView() {
  // A tab that the player selected must stay highlighted while its only section is scrolled.
  if (!showsAll) return;
  const engine::Element& content = scroll->Content();
  std::vector<const engine::Object*> sections;
  for (const auto& section : content.Owner().Children()) {
    // Hidden sections must not be counted, or the index calculated below would pick the wrong
    // name.
    if (section->ActiveSelf()) sections.push_back(section.get());
  }
  const float sectionHeight = scroll->View().Local().height;  // each section is as high as the view
  // Picks the section that fills most of the view. With a height of 600, an offset of 800 gives
  // 1.33 and so section 1, while 1000 gives 1.67 and so section 2.
  const int inView = engine::RoundToInt(content.Position().y / sectionHeight);
  // A position beyond either end gives an index outside the list: -400 / 600 is rounded to -1. The
  // highlight then stays where it is.
  if (inView < 0 || inView >= std::ssize(sections)) return;
  const std::string& name = sections[static_cast<size_t>(inView)]->Name();
  // Most scrolling stays within a section, and ends here without a rebuild.
  if (name == tabs->Selected()) return;
  tabs->SelectTabSilently(name);
  Invalidate();
}

void ShopScreen::Refresh() {
  RefreshGoods();
  RefreshSections();
  RefreshNotes();
}

// Among all sections, the one for special offers is left out if there are none. If the player selects its tab, it says
// so.
void ShopScreen::RefreshSections() {
  const bool hasSpecials = !TheShop().special.FilteredShopListProducts().empty();
  for (const auto& section : scroll->Content().Owner().Children()) {
    const bool hasGoods = section->Name() != "Special" || hasSpecials;
    const bool isSelected = section->Name() == tabs->Selected();
    section->SetActive(showsAll ? hasGoods : isSelected);
    // The headings tell the sections apart in the long list. A section may lack one.
    if (engine::Object* heading = section->Find("Heading")) heading->SetActive(showsAll);
  }
}

// Fills the cards of all sections, even of those that are hidden.
void ShopScreen::RefreshGoods() {
  const shop::Shop& all = TheShop();
  const auto specials = all.special.FilteredShopListProducts();
  ShowEach(good, all.market.GetProducts(), [](ShopItemCardView& card, const auto& offer) { card.Show(offer); });
  ShowPacks(crystalPack, all.GetCrystalPacks());
  ShowPacks(goldPack, all.GetGoldPacks());
  ShowVideo(*crystalVideo, config::VideoReward::Crystals);
  ShowVideo(*goldVideo, config::VideoReward::Gold);
  ShowEach(special, specials, [](SpecialShopProductCardView& card, const auto* product) { card.Show(*product); });
  nothingSpecial->SetActive(specials.empty());
}

void ShopScreen::RefreshNotes() {
  for (auto& note : notes->Children()) note->SetActive(note->Name() == tabs->Selected());
  const shop::Market& market = TheShop().market;
  // The text takes a percentage, so a factor of 1.5 is passed as 150.
  luck->SetText(engine::Translate("uilabel_shopview_luckimprovedcounter", 100 * market.LuckFactor()));
  // OnUpdate compares against this field. If it weren't stored here, the screen would be
  // invalidated on every update after a promotion has begun or ended.
  promotion = CurrentPromotion();
  promotionTimer->Owner().SetActive(promotion != nullptr);
  if (promotion) promotionName->SetText(engine::Translate(promotion->PromotionNameLocalizationKey));
}

}  // namespace ui
