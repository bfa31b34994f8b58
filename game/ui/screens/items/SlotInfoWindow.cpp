/*
 * Shows one equipment slot with its gear, stats and sockets, and starts what the player can do
 * with it. Show only stores the slot type; Refresh reads the slot from the hero's equipment each
 * time, so no copy of it can go stale. A press on a socket is sorted by the socket's state into
 * removing a gem, choosing one or offering to unlock. Workshop makes the changes to sockets, while
 * changing and sharpening gear are left to windows of their own.
 */
#include "game/ui/screens/items/SlotInfoWindow.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/PaidAction.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/craft/GemsSelectionWindow.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/screens/items/ItemChangingWindow.h"
#include "game/ui/screens/items/ItemSharpeningWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

void SlotInfoWindow::Describe(engine::Description<SlotInfoWindow>& d) {
  FIELDS(content, cell, mainTitle, itemTitle, rarity, power, implicit, attribute, gemsTitle, sockets, glow);
  FUNCTIONS(Change, Sharpen);
}

void SlotInfoWindow::OnCreate() {
  // The index is captured by value, and it is the same in `sockets` and in the slot's own list of
  // sockets.
  for (size_t i = 0; i < sockets.size(); ++i)
    Listen(sockets[i]->Owner().Need<engine::Button>().onPressed, [this, i] { PressSocket(i); });
}

void SlotInfoWindow::OnClosed() {
  Hero().equipment.ClearSocketNotifications();  // one slot is enough to know about the new sockets of all
}

void SlotInfoWindow::Show(config::GearTypeEnum type) {
  slotType = type;
}

void SlotInfoWindow::Refresh() {
  // If this window is on top, the window for choosing a gem is gone, so no socket is being filled
  // any more.
  if (Gui().Top() == this) chosenSocket.reset();
  const model::GearSlot& slot = Hero().equipment.At(slotType);
  const auto& gear = slot.Held();
  // An empty slot borrows the look of Common, but the text below doesn't call it that.
  const config::RarityEnum gearRarity = gear ? gear->Rarity() : config::RarityEnum::Common;
  ShowRarity(*content, gearRarity);
  cell->ShowSlot(slot, Hero().playerClass);
  mainTitle->SetText(Translate("uilabel_slotinfoview_slottitleformat", Translate(KeyOf(slotType))));
  itemTitle->SetText(gear ? NameOf(*gear) : Translate("uilabel_slotinfoview_emptyslot"));
  rarity->SetText(Translate(gear ? KeyOf(gearRarity) : "uilabel_slotinfoview_nothingcounts"));
  rarity->SetTint(presentation::LookOf(gearRarity).text);

  // The base values come from the gear, the second ones from the slot with its improvements.
  // Without gear, the base is 0.
  const float basePower = gear ? slot.PowerOf(*gear) : 0, baseImplicit = gear ? gear->implicit.value : 0;
  power->ShowWithBonus(Translate("uilabel_slotinfoview_power"), basePower, slot.GetPowerValue());
  implicit->ShowWithBonus(Translate(KeyOf(slot.ModType())), baseImplicit, slot.ImplicitWithSharpness());
  ShowAttributes(slot);
  for (size_t i = 0; i < sockets.size(); ++i) {
    sockets[i]->Show(slot.sockets.at(i));
    // An empty `chosenSocket` equals no index, so then no socket is marked.
    sockets[i]->SetChosen(i == chosenSocket);
  }
  glow->SetActive(model::BetterGear(Hero().inventory, Hero().equipment).Has(slotType));
}

void SlotInfoWindow::ShowAttributes(const model::GearSlot& slot) {
  const auto hasGem = [](const model::Socket& socket) { return socket.socketedStone.Value() != nullptr; };
  // Gems in a slot without gear don't bring up the title.
  gemsTitle->SetActive(slot.Held() && std::ranges::any_of(slot.sockets, hasGem));
  ShowEach(attribute, engine::Members<config::AttributeEnum>(), [&](StatLine& line, const auto& member) {
    // The slot is asked for its total even without gear; only the base falls back to 0.
    const float base = slot.Held() ? ValueOf(*slot.Held(), member.value) : 0;
    line.ShowWithBonus(Translate(KeyOf(member.value)), base, slot.AttributeWithGems(member.value));
  });
}

// The order matters: a gem is looked for first, so a filled socket is emptied rather than offered
// for another gem. If the socket is neither unlocked nor ready to be, the press does nothing.
void SlotInfoWindow::PressSocket(size_t index) {
  const model::Socket& socket = Hero().equipment.At(slotType).sockets.at(index);
  if (socket.socketedStone.Value())
    RemoveGem(index);
  else if (socket.wasUnlocked)
    ChooseGem(index);
  else if (socket.canUnlock)
    AskToUnlock();
}

void SlotInfoWindow::RemoveGem(size_t socket) {
  // The gem that comes back is needed for the name and icon in the notification, as the socket no
  // longer tells which one it was.
  const auto gem = model::Workshop(Hero()).RemoveGemFromItem(slotType, socket);
  Gui().Notify(Translate("uilabel_slotinfoview_gemtakenout", NameOf(*gem)), IconOf(*gem));
}

void SlotInfoWindow::ChooseGem(size_t socket) {
  // Has to be set before the popup opens, so that a refresh beneath it marks the right socket.
  chosenSocket = socket;
  Gui().ShowPopup<GemsSelectionWindow>(slotType, socket);
}

// A slot's sockets are always unlocked in order, whichever one was pressed.
void SlotInfoWindow::AskToUnlock() {
  // Read once, so the price in the message is also the one that is paid. The confirmation captures
  // the slot type and this price by value, and doesn't need the window itself.
  const int price = model::ItemPrices(Tables()).SocketPrice(Hero().equipment.At(slotType));
  Gui().ShowPopup<MessageWindow>(Message{
      .title = "uilabel_slotinfoview_makeslottitle",
      .description = Translate("uilabel_slotinfoview_makeslotbodyformat", presentation::NumberFormatter::Format(price)),
      .confirmButtonText = "uilabel_slotinfoview_makeslottitle",
      .cancelButtonText = "cancel",
      .onConfirm =
          [slot = slotType, price] {
            // Runs on confirming, before the payment, so the notifications are cleared even if the
            // payment doesn't go through.
            Hero().equipment.ClearSocketNotifications();
            PayFor({.reason = "unlock_socket_item",
                    .price = price,
                    .action = [slot] { model::Workshop(Hero()).UnlockSocket(slot); },
                    .sound = "Socket_OnOpen"});
          },
      .onCancel = [] {}});
}

void SlotInfoWindow::Change() {
  Gui().CloseAbove(*this);  // the gems for a socket: they stay open if the player presses Enter instead of the button
  Gui().ShowPopup<ItemChangingWindow>(slotType);
}

void SlotInfoWindow::Sharpen() {
  Gui().ShowPopup<ItemSharpeningWindow>(slotType);
}

}  // namespace ui
