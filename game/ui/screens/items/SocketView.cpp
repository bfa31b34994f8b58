/*
 * Turns the state of a socket into an icon, an edge colour and, for the button, texts. A gem
 * counts first, then whether the socket was unlocked, then whether it can be. SocketButton builds
 * on SocketView's Show and adds what only a button needs.
 */
#include "game/ui/screens/items/SocketView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/model/items/Equipment.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/craft/GemView.h"

namespace ui {

using engine::Translate;

namespace {

bool IsLevelTooLow(const model::Socket& socket) {
  return !socket.wasUnlocked && !socket.canUnlock;
}

std::string DescriptionOf(const model::Socket& socket) {
  if (const auto& gem = socket.socketedStone.Value()) return BonusesOf(gem->attributes);
  if (socket.wasUnlocked) return Translate("uilabel_slotinfoview_socket_empty");
  if (socket.canUnlock) return Translate("uilabel_slotinfoview_socket_locked");
  // Only a socket that is still out of reach gets here, so the text names the level it needs.
  return Translate("uilabel_slotinfoview_socket_fromlevelformat", socket.levelUnlock);
}

}  // namespace

void SocketView::Describe(engine::Description<SocketView>& d) {
  FIELDS(icon, notification);
}

void SocketView::Show(const model::Socket& socket) {
  static const engine::Colour golden = engine::Colour::FromHex("#B88F4A"), quiet = engine::Colour::FromHex("#4A5775");
  const auto& gem = socket.socketedStone.Value();
  // Locked means ready to be unlocked; a socket above the hero's level doesn't count.
  const bool isLocked = !socket.wasUnlocked && socket.canUnlock;
  Owner().SetActive(!IsLevelTooLow(socket));
  Owner().Need<engine::Panel>().SetEdge(gem || isLocked ? golden : quiet);
  icon->SetIcon(gem ? IconOf(*gem) : isLocked ? "lock" : "");
  notification->SetActive(socket.hasNotification);
}

void SocketButton::Describe(engine::Description<SocketButton>& d) {
  d.Inherit<SocketView>();
  FIELDS(levelUnlock, description, chosen);
}

void SocketButton::Show(const model::Socket& socket) {
  SocketView::Show(socket);
  // Must follow the base call, which hides the object if the level is too low. The button stays
  // visible to show that level.
  Owner().SetActive(true);
  Owner().Need<engine::Button>().SetDisabledReason(
      IsLevelTooLow(socket) ? Translate("uilabel_menuview_fromlevelformat", socket.levelUnlock) : "");
  levelUnlock->SetText(IsLevelTooLow(socket) ? std::to_string(socket.levelUnlock) : "");
  description->SetText(DescriptionOf(socket));
}

}  // namespace ui
