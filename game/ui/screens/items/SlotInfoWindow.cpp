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
  for (size_t i = 0; i < sockets.size(); ++i)
    Listen(sockets[i]->Owner().Need<engine::Button>().OnClick, [this, i] { PressSocket(i); });
}

void SlotInfoWindow::OnClosed() {
  Hero().Equipment.ClearSocketNotifications();  // one slot is enough to know about the new sockets of all
}

void SlotInfoWindow::Show(config::GearTypeEnum type) {
  slotType = type;
}

void SlotInfoWindow::Refresh() {
  if (Gui().Top() == this) chosenSocket.reset();
  const model::GearSlot& slot = Hero().Equipment.At(slotType);
  const auto& gear = slot.Held();
  const config::RarityEnum gearRarity = gear ? gear->Rarity() : config::RarityEnum::Common;
  ShowRarity(*content, gearRarity);
  cell->ShowSlot(slot, Hero().Class);
  mainTitle->SetText(Translate("uilabel_slotinfoview_slottitleformat", Translate(KeyOf(slotType))));
  itemTitle->SetText(gear ? NameOf(*gear) : Translate("uilabel_slotinfoview_emptyslot"));
  rarity->SetText(Translate(gear ? KeyOf(gearRarity) : "uilabel_slotinfoview_nothingcounts"));
  rarity->SetTint(presentation::LookOf(gearRarity).text);

  const float basePower = gear ? gear->Power() : 0, baseImplicit = gear ? gear->Implicit.Value : 0;
  power->ShowWithBonus(Translate("uilabel_slotinfoview_power"), basePower, slot.GetPowerValue());
  implicit->ShowWithBonus(Translate(KeyOf(slot.ModType())), baseImplicit, slot.ImplicitWithSharpness());
  ShowAttributes(slot);
  for (size_t i = 0; i < sockets.size(); ++i) {
    sockets[i]->Show(slot.Sockets.at(i));
    sockets[i]->SetChosen(i == chosenSocket);
  }
  glow->SetActive(model::BetterGear(Hero().Inventory, Hero().Equipment).Has(slotType));
}

void SlotInfoWindow::ShowAttributes(const model::GearSlot& slot) {
  const auto hasGem = [](const model::Socket& socket) { return socket.SocketedStone.Value() != nullptr; };
  gemsTitle->SetActive(slot.Held() && std::ranges::any_of(slot.Sockets, hasGem));
  ShowEach(attribute, engine::Members<config::AttributeEnum>(), [&](StatLine& line, const auto& member) {
    const float base = slot.Held() ? ValueOf(*slot.Held(), member.value) : 0;
    line.ShowWithBonus(Translate(KeyOf(member.value)), base, slot.AttributeWithGems(member.value));
  });
}

void SlotInfoWindow::PressSocket(size_t index) {
  const model::Socket& socket = Hero().Equipment.At(slotType).Sockets.at(index);
  if (socket.SocketedStone.Value())
    RemoveGem(index);
  else if (socket.WasUnlocked)
    ChooseGem(index);
  else if (socket.CanUnlock)
    AskToUnlock();
}

void SlotInfoWindow::RemoveGem(size_t socket) {
  const auto gem = model::Workshop(Hero()).RemoveGemFromItem(slotType, socket);
  Gui().Notify(Translate("uilabel_slotinfoview_gemtakenout", NameOf(*gem)), IconOf(*gem));
}

void SlotInfoWindow::ChooseGem(size_t socket) {
  chosenSocket = socket;
  Gui().ShowPopup<GemsSelectionWindow>(slotType, socket);
}

// A slot's sockets are always unlocked in order, whichever one was pressed.
void SlotInfoWindow::AskToUnlock() {
  const int price = model::ItemPrices(Tables()).SocketPrice(Hero().Equipment.At(slotType));
  Gui().ShowPopup<MessageWindow>(Message{
      .Title = "uilabel_slotinfoview_makeslottitle",
      .Description = Translate("uilabel_slotinfoview_makeslotbodyformat", presentation::NumberFormatter::Format(price)),
      .ConfirmButtonText = "uilabel_slotinfoview_makeslottitle",
      .CancelButtonText = "cancel",
      .OnConfirm =
          [slot = slotType, price] {
            Hero().Equipment.ClearSocketNotifications();
            PayFor({.reason = "unlock_socket_item",
                    .price = price,
                    .action = [slot] { model::Workshop(Hero()).UnlockSocket(slot); },
                    .sound = "Socket_OnOpen"});
          },
      .OnCancel = [] {}});
}

void SlotInfoWindow::Change() {
  Gui().CloseAbove(*this);  // the gems for a socket: they stay open if the player presses Enter instead of the button
  Close();
  Gui().ShowPopup<ItemChangingWindow>(slotType);
}

void SlotInfoWindow::Sharpen() {
  Close();
  Gui().ShowPopup<ItemSharpeningWindow>(slotType);
}

}  // namespace ui
