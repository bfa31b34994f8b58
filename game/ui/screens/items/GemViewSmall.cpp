/*
 * Shows a socket in a small and a big form, driven by its gem and by whether it was unlocked or
 * can be. GemViewBig first lets GemViewSmall::Show set the edge, icon and notification, then
 * undoes its hiding and adds the texts. A socket that is neither unlocked nor ready to be unlocked
 * counts as one whose level is too high for the hero.
 */
#include "game/ui/screens/items/GemViewSmall.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/craft/GemView.h"

namespace ui {

using engine::Translate;

namespace {

bool IsLevelTooLow(const model::Socket& socket) {
  return !socket.WasUnlocked && !socket.CanUnlock;
}

std::string DescriptionOf(const model::Socket& socket) {
  // The order matters: a gem wins over the state of its socket, and the level is named only when
  // nothing else applies.
  if (const auto& gem = socket.SocketedStone.Value()) return BonusesOf(gem->Attributes);
  if (socket.WasUnlocked) return Translate("uilabel_slotinfoview_socket_empty");
  if (socket.CanUnlock) return Translate("uilabel_slotinfoview_socket_locked");
  return Translate("uilabel_slotinfoview_socket_fromlevelformat", socket.LevelUnlock);
}

}  // namespace

void GemViewSmall::Describe(engine::Description<GemViewSmall>& d) {
  FIELDS(icon, notification);
}

void GemViewSmall::Show(const model::Socket& socket) {
  static const engine::Colour golden = engine::Colour::FromHex("#B88F4A"), quiet = engine::Colour::FromHex("#4A5775");
  const auto& gem = socket.SocketedStone.Value();
  const bool isLocked = !socket.WasUnlocked && socket.CanUnlock;
  Owner().SetActive(!IsLevelTooLow(socket));
  Owner().Need<engine::Panel>().SetEdge(gem || isLocked ? golden : quiet);
  icon->SetIcon(gem ? IconOf(*gem) : isLocked ? "lock" : "");
  notification->SetActive(socket.HasNotification);
}

void GemViewBig::Describe(engine::Description<GemViewBig>& d) {
  d.Inherit<GemViewSmall>();
  FIELDS(levelUnlock, description, chosen);
}

void GemViewBig::Show(const model::Socket& socket) {
  GemViewSmall::Show(socket);
  // Must follow the call above, which deactivates the object when the level is too low. Here such
  // a socket stays visible and gives the level as the reason why its button is disabled.
  Owner().SetActive(true);
  Owner().Need<engine::Button>().SetDisabledReason(
      IsLevelTooLow(socket) ? Translate("uilabel_menuview_fromlevelformat", socket.LevelUnlock) : "");
  levelUnlock->SetText(IsLevelTooLow(socket) ? std::to_string(socket.LevelUnlock) : "");
  description->SetText(DescriptionOf(socket));
}

}  // namespace ui
